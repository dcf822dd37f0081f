// What every screen raises now and then, with a short text and with a long one: questions, notices, waiting, buying.
// These chapters alone call them up themselves.
#include "actors/actor.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/joystick.h"
#include "player/player.h"
#include "tour/chapter.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_message_box_info.h"
#include "ui/panel_stack.h"
#include "ui/preview_model.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace tour {
namespace {

// Calls up message boxes, purchase questions, notices and waiting screens straight through the UI
// functions and takes a picture of each state. Nearly all of it is for looking at: a box is
// opened, pictured and put away before the next one, so that no two lie over each other. The
// second chapter does the same with sheets that are created under the UI root and destroyed after
// their picture. Where a sheet needs an empty screen, the panels are closed before it and
// recovered after it.
constexpr const char* Short = "背包已满";
// The colour tag around the price is there so that marked-up text is seen wrapping, too.
constexpr const char* Long =
    "确定要花费 [782E2A]200 钻石[-] 把背包扩充十格吗？扩充以后不能退回。今天还可以扩充三次，"
    "明天零点重新计算；贵宾等级越高，每天可以扩充的次数越多。";

// For panels that need no more than a text. It is set before the panel is shown, so the panel
// doesn't come up with an earlier one. Each instance has the signature of the open field in Boxes
// and can stand there beside the lambdas.
template <class T>
void Say(const char* text) {
  UI::GetPanel<T>()->Init(text);
  UI::SetVisiblePanel<T>(true);
}

// The lambdas become plain function pointers, so they can't capture anything; what a box needs
// besides its text is written into its lambda.
const struct {
  const char* name;
  void (*open)(const char* text);
  const char* closes;  // the button that closes it; null: a tap beside it does
} Boxes[] = {
    {"note", [](auto text) { UI::MessageBox(text); }, "Panel_MessageBox/Button_Close"},
    {"question", [](auto text) { UI::MessageBox_YesNo(text); }, "Panel_MessageBox/Button_Yes"},
    {"question about money", [](auto text) { UI::AskToPay(text); }, "Panel_MessageBox/Button_No"},
    {"question to tick", [](auto text) { UI::MessageBox_YesNoCheckBox(text, "今天不再提示"); },
     "Panel_MessageBoxCheckBox/Button_No"},
    {"question with a toggle",
     [](auto text) { UI::MessageBoxInfo1(text, "MESSAGE_YES", "MESSAGE_NO", true, "UI_Overstory"); },
     "Panel_MessageBoxInfo1/Button_No"},
    {"hint", Say<Panel_Message>, nullptr},
    {"confirmation", Say<Panel_MessageConfirm>, "Panel_MessageConfirm/Button_Yes"},
    {"word", Say<Panel_Word>, "Panel_Word/Sprite_Btn"},
};

void ShowBoxes() {
  for (auto& box : Boxes)
    for (auto text : {Short, Long}) {
      box.open(text);
      // Compares pointers, not characters, which is enough because the loop hands on the very
      // pointers Short and Long. The names come out as "note" and "long note".
      Picture(std::string(text == Long ? "long " : "") + box.name);
      if (box.closes) Tap(box.closes);
      else TapAt(0.1f, 0.1f);
      Wait(0.3f);
    }
  // Here the text itself holds marks for icons, with a number behind them and without one.
  UI::MessageBoxInfo1("花费%coin5000 和%gift20 强化一次，成功后攻击提升，失败时%coin不退回，%gift退回一半。",
                      "MESSAGE_YES", "MESSAGE_NO", false);
  Picture("question with icons");
  Tap("Panel_MessageBoxInfo1/Button_No");

  // Four copies of the long text with blank lines between them, to see the panel with far more
  // than one paragraph.
  UI::GetPanel<Panel_Instruction>()->Init("镶嵌说明",
                                          std::string(Long) + "\n\n" + Long + "\n\n" + Long + "\n\n" + Long);
  UI::SetVisiblePanel<Panel_Instruction>(true);
  Picture("rules");
  UI::HidePanel<Panel_Instruction>();

  UI::Dialog("Welcome");
  Picture("dialogue");
  // Put away by code, not by a tap, so the dialogue isn't led any further.
  UI::FindPanel("Panel_Dialog")->SetVisible(false);
  Wait(0.5f);
}

// Each question is answered with no, so nothing is bought and the order of the questions doesn't
// matter.
void ShowPurchases() {
  UI::MessageBoxInfo(MESSAGE_BUYTYPE::DIAMOND, MESSAGE_TARGETTYPE::STAMINA,
                     {.costVal = 200, .targetVal = 120, .restTimeVal = 3});
  Picture("buying stamina");
  Tap("Panel_MessageBoxInfo/Button_No");
  UI::MessageBoxInfo(MESSAGE_BUYTYPE::GOLD, MESSAGE_TARGETTYPE::ENTERTIMES, {.costVal = 1234567, .restTimeVal = 10});
  Picture("buying entries");
  Tap("Panel_MessageBoxInfo/Button_No");

  // More than a newcomer owns, so both checks must fail and raise their question. The amount needs
  // 64 bits: 32 signed bits end at about 2.1 billion.
  constexpr std::int64_t fortune = 1'000'000'000'000;
  UI::CheckMoneyEnough(fortune);
  Picture("short of gold");
  Tap("Panel_MessageBox/Button_No");
  UI::CheckDiamondEnough(fortune);
  Picture("short of diamonds");
  Tap("Panel_MessageBox/Button_No");
}

// These go away by themselves, so there is a pause after them in place of a closing tap.
void ShowNotices() {
  UI::FloatingBox(Short);
  Picture("floating");
  Wait(1);
  UI::FloatingBox("扩充券只有 3 张，不足的部分花费 400 钻石，确定吗？贵宾等级越高，每天可以扩充的次数越多。");
  Picture("long floating");
  Wait(1);
  UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
  Picture("bought");
  Wait(1);
  for (auto text : {"战斗开始", "第三场战斗将在 30 秒后开始，请各位勇士回到自己阵营的营地里做好准备"}) {
    UI::PVPFloating(text);
    Picture("fight notice", 1);
    Wait(3);
  }

  UI::MessageLine("已经是最后一张卡片了");
  UI::MessageLine_Reward("[FFC770]第二章[-] 林间的铃声", 0.1f, {.ico = "quest"});
  Picture("message lines");
  Wait(2);

  // Each Wait is paired with a ReleaseWait before the next one begins, or the waiting screen would
  // stay up for the steps that follow.
  UI::Wait();
  Picture("waiting");
  UI::ReleaseWait();
  Wait(0.5f);
  UI::Wait("LOGIN_CONNECTING");
  Picture("waiting with a text");
  UI::ReleaseWait();
}

void ShowFaces() {
  auto actor = PLAYER::CurrentActor();
  actor->PlayEmoticon(5);
  Picture("face above the player", 1);
  Wait(2);
  for (auto text : {"你好！", Long}) {
    actor->PlayComment(actor->Info->name, text, 2);
    Picture("words of the player");
    Wait(2);
  }
}

const Chapter chapter(
    "boxes", {.player = Newcomer},
    {{"boxes", ShowBoxes}, {"buying", ShowPurchases}, {"notices", ShowNotices}, {"faces", ShowFaces}});

// --- sheets for looking at alone: there is no code behind their buttons

Ptr<Object> Sample(std::string_view name) {
  // The new object hangs below the UI root, and whoever asked for it has to destroy it after the
  // picture.
  return OBJ::CreateObject("UI/Sample/" + std::string(name), UI::GetRoot(), true);
}

// The same sheet twice, differing in isCanBuy alone. The first is destroyed before the second is
// made, so each picture shows one.
void ShowExchange() {
  for (bool isCanBuy : {true, false}) {
    auto sample = Sample("Sample_Exchange");
    sample->GetBelow<Panel_MessageBoxInfo2>()->Init({.message = "购买金币，今天还可以购买 3 次",
                                                     .message1 = "贵宾等级越高，每天可以购买的次数越多",
                                                     .icon1 = "diamond",
                                                     .icon2 = "Glod",
                                                     .price1 = 200,
                                                     .price2 = 1250000,
                                                     .isCanBuy = isCanBuy});
    Picture(isCanBuy ? "exchange" : "no exchange left");
    engine::Destroy(sample);
  }
}

void ShowTalk() {
  UI::CloseAllPanel(false);
  auto sample = Sample("Sample_Talk");
  Picture("text with faces");
  engine::Destroy(sample);
  UI::RecoverAll(false);
}

void ShowFigures() {
  UI::CloseAllPanel(false);
  PLAYER::DisableJoystick(false);
  auto sample = Sample("Sample_Figures");
  // The stage's name serves both to find the place in the sample and to say which figure is
  // missing. A model that couldn't be made ends the step here and doesn't pass as an empty spot in
  // the picture.
  auto put = [&](const char* stage, Ptr<Object> model) {
    if (!model) throw Lost(std::string("no figure for the ") + stage);
    model->SetLocal({0, -108, 0}, {}, {260, 260, 260});  // as the screens do
  };
  auto on = [&](const char* stage) { return sample->FindDeep(stage); };
  put("hero", VekUtil::MakePreviewCharacter("ChuXinZ", PLAYER::GetCharacterEquipInfo(), on("hero"), true, true));
  put("monster", VekUtil::MakePreviewMonster("Slime", {}, on("monster"), true));
  put("pet", VekUtil::MakePreviewPet("40001001", on("pet"), true, true));
  put("mount", VekUtil::MakePreviewPet("50001001", on("mount"), true, false));
  Picture("figures on screens", 2);
  engine::Destroy(sample);
  UI::RecoverAll(false);
}

const Chapter samples("samples", {.player = Newcomer, .tours = OrdinaryTour},
                      {{"an exchange", ShowExchange},
                       {"text with faces", ShowTalk},
                       {"figures on screens", ShowFigures}});

}  // namespace
}  // namespace tour

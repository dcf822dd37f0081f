// How a talk looks and how it is read. What it leads to is in talk_outcome.cpp.
#include "actors/npc/panel_interaction_info.h"

#include "actors/actor.h"
#include "app/ui_adapter_util.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/material.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_quest.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/panel_stack.h"
#include "ui/rewards.h"
#include "ui/ui.h"

// Types out a talk character by character and leads from line to line by touch. Bind loads a line
// and resets the reading counters; it comes before showing, since OnOpen needs the speaker and the
// row. OnOpen then arms the touch through CheckShowNext and ChangeNext, and OnUpdate lets
// DisplayWords type at the pace of DisplaySpeed. A touch goes to ShowNext, which completes the
// line or has ChangeNext bind the following one, until the talk closes or ends in a reward or a
// fight.
COMPONENT(Panel_Interaction_Info, MaxCharactersPerPage)

void Panel_Interaction_Info::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);

  // The strip begins at the left edge of the screen and reaches beyond the right one.
  constexpr int kHeight = 268;
  const int screen = static_cast<int>(UIAdapterUtil::GetFullScreenSize().x);
  auto& ground = mSprites["Background"];
  ground->SetSize(screen * 2, kHeight);
  // On a screen 1280 wide the strip is 2560 wide and is placed at -640.
  ground->object->SetLocalPosition({static_cast<float>(-screen / 2), ground->object->LocalPosition().y, 0});
  auto root = UI::GetRootPanel();
  SetShowPosition({GetLeft(root).x + 639, GetBottom(root).y + 200});

  mLeft = object->FindDeep("Left");
  mRight = object->FindDeep("Right");
  LeftTexture = mLeft->FindDeep("LeftTexture")->Get<Picture>();
  RightTexture = mRight->FindDeep("RightTexture")->Get<Picture>();
  mLabels["LGetReward"]->SetText(TEXT::LABEL("GetReward"));
}

// The speaker stands where the HUD lists the quests.
static void TakePlaceOfQuests(bool isTaken) {
  if (auto hud = UI::Hud(); hud && hud->quest) hud->quest->MakeWay(isTaken);
}
void Panel_Interaction_Info::OnClose() {
  TakePlaceOfQuests(false);
  curBrunchQuest = nullptr;
}
void Panel_Interaction_Info::OnOpen() {
  if (!mNPC) return;  // nobody to talk to
  // Kept apart because mData moves on with every line, while BeganWith asks for the opening one.
  m_firstLine = mData.ID();
  TakePlaceOfQuests(true);
  mLabels["InfoLeft"]->SetText("");
  mLabels["InfoRight"]->SetText("");
  PlayEmotions();
  // The first line is already bound, so this only arms the touch, shows rewards if there are any
  // and plays the voice.
  CheckShowNext(true);
  HidePanels();
}
void Panel_Interaction_Info::HidePanels() {
  UI::RemoveVisiblePanel(this);
  UI::HidePanelWithNpc();
}

// --- a line

void Panel_Interaction_Info::Bind(Ptr<Actor> npc, int id, bool mapMode) {
  mNPC = npc;
  mMapMode = mapMode;
  // This comes first, as it sets mLeftMode, by which the sides, the name and the buttons below are
  // chosen.
  GetTextEmotion(id);
  mLeft->SetActive(mLeftMode);
  mRight->SetActive(!mLeftMode);

  mCurLineIndex = 1;
  mDisplayMsg.clear();
  // ChangeNext takes a count that has reached the length as "read to the end", so each line has to
  // start from 0.
  mCurPageCnt = mDisplayedCnt = 0;
  DisplaySpeed = 0.06f;
  mShowedFullText = false;

  mNPCData = DataListManager::inst.GetData("NPC", npc->Info->jobID);
  ShowSpeaker();
  mLabels["InfoLeft"]->SetText("");
  mLabels["InfoRight"]->SetText("");
  if (auto player = PLAYER::CurrentActor()) player->SetForward(*npc);
  ShowCaption(id);
  if (mLeftMode) ShowButtons();
}

void Panel_Interaction_Info::ShowSpeaker() {
  // One plate carries the name, whichever side speaks.
  const std::string name = mNPCData.GetString("NpcName");
  mLabels["TitleLeft"]->SetText(mLeftMode ? name : "");
  mLabels["TitleRight"]->SetText(mLeftMode ? "" : name);

  const std::string portrait = mNPCData.GetString("Icon_B");
  const bool shown = !portrait.empty();
  LeftTexture->object->SetActive(shown);
  if (shown)
    (mLeftMode ? LeftTexture : RightTexture)->SetTexture(Resource::Load<Texture>("UI/Texture/npc_lihui/" + portrait));
  // Without a portrait the page takes its place.
  mLeft->SetLocalPosition({shown ? 0.0f : -350.0f, 0, 0});
  mSprites["Title"]->object->SetLocalPosition({shown ? 103.0f : -250.0f, 55, 0});
}

// "Get your reward" stands beside the last line of a talk that can end with one.
void Panel_Interaction_Info::ShowCaption(int id) {
  constexpr int kFirstEnding = 10000, kWithout = 121003;
  const bool ends = id >= kFirstEnding && mData.GetInt("next_id") <= 0;
  mLabels["LGetReward"]->SetEnabled(mLeftMode && ends && id != kWithout);
  mLabels["RGetReward"]->SetEnabled(!mLeftMode && ends);
}

void Panel_Interaction_Info::ShowButtons() {
  using Handler = void (Panel_Interaction_Info::*)();
  // A null handler hides the button; otherwise the click is set anew, since the speaker may have
  // changed.
  auto show = [&](std::string_view key, Handler handler) {
    auto& button = mSprites[key];
    button->object->SetActive(handler != nullptr);
    if (handler) Listen(button).click = ::Bind(this, [this, handler](Ptr<Object>) { (this->*handler)(); });
  };
  // 0 and -7 in the table both mean that there is no such offer.
  auto offers = [&](const char* column) {
    constexpr int kMissing = -7;
    const int value = mNPCData.GetInt(column);
    return value != 0 && value != kMissing;
  };
  // A quest to hand in leaves no other offers.
  const bool busy = IsTrigger(QuestManager::curMainQuest) || IsTrigger(curBrunchQuest);
  const bool function = !busy && offers("FunctionType"), fight = !busy && offers("FightID");
  const Handler toFight = &Panel_Interaction_Info::OnClickFight, toFunction = &Panel_Interaction_Info::OnClickTrans;
  // With both offers the fight is on Btn1 and the function on Btn2; a fight alone takes Btn3.
  show("Btn1", fight && function ? toFight : nullptr);
  show("Btn2", function ? toFunction : nullptr);
  show("Btn3", fight && !function ? toFight : nullptr);
  if (function)
    mSprites["Btn2"]->object->GetBelow<Label>()->SetText(TEXT::LABEL("NPCF" + ToText(mNPCData.GetInt("FunctionType"))));
}

// --- reading

int Panel_Interaction_Info::Length() const { return TextLength(mTotalMsg); }

void Panel_Interaction_Info::OnUpdate() {
  // At most one character is typed per update, so a slow frame delays the text and doesn't skip
  // any of it.
  if (Time::Now() - mOldTime <= DisplaySpeed) return;
  DisplayWords();
  mOldTime = Time::Now();
}

void Panel_Interaction_Info::DisplayWords() {
  if (mDisplayedCnt >= Length()) return;
  auto label = Info();
  // The count stays where it is: with a reward to take, the touch belongs to OnGetRewardClick and
  // not to ShowNext, which would ask for it.
  if (showTextImmed) return label->SetText(mTotalMsg);
  // The page is cleared only when another character is due, so a full page stays readable for one
  // more step, and the last page of a line stays until the touch.
  if (mCurPageCnt >= MaxCharactersPerPage || mCurLineIndex >= label->MaxLines()) {
    mDisplayMsg.clear();
    mCurPageCnt = 0;
    mCurLineIndex = 1;
  }
  // mDisplayedCnt counts characters but the string is cut by bytes. NextCharacter moves `byte`
  // past one whole character, so a character of three bytes is appended complete and counts as
  // one.
  std::size_t byte = ByteOf(mTotalMsg, mDisplayedCnt);
  const std::size_t start = byte;
  if (NextCharacter(mTotalMsg, byte) == '\n') ++mCurLineIndex;
  else ++mCurPageCnt;
  mDisplayMsg.append(mTotalMsg, start, byte - start);
  mDisplayedCnt = PositionOf(mTotalMsg, byte);
  label->SetText(mDisplayMsg);
  PlayWordSound();
}

// A touch shows the whole line, the next one goes on.
void Panel_Interaction_Info::ShowNext() {
  if (mShowedFullText || mDisplayedCnt >= Length()) return CheckShowNext(false);
  Info()->SetText(mTotalMsg);
  // This stops DisplayWords and also tells ChangeNext that the line has been read.
  mDisplayedCnt = Length();
  mShowedFullText = true;
}

// A line without a successor passes its own ID on, so ChangeNext finds no next_id there and treats
// it as the end of the talk.
void Panel_Interaction_Info::CheckShowNext(bool first) {
  const int next = mData.GetInt("next_id");
  ChangeNext(next < 1 ? mData.ID() : next, first);
}

// The last line of a talk only shows when it leads to a reward or a fight, or is the only one.
void Panel_Interaction_Info::ChangeNext(int target, bool first) {
  auto& touch = Listen(mSprites["Mask"]).click;
  // Set back on every step, because an earlier line may have left the touch with OnGetRewardClick.
  touch = ::Bind(this, [this](Ptr<Object>) { ShowNext(); });
  bool reward = false;
  if (DataListManager::inst.GetData("TextEmotion", target).GetInt("next_id") <= 0) {
    reward = CanHandIn(QuestManager::curMainQuest) || CanHandIn(curBrunchQuest) ||
             CanHandIn(QuestManager::campBuildQuest) || TreasureQuest();
    if (reward || IsChallenge()) touch = ::Bind(this, [this](Ptr<Object>) { OnGetRewardClick(); });
    else if (mDisplayedCnt >= Length()) return OnCloseBtnClick();
  }
  showTextImmed = reward;
  // On opening, the caller has bound the line and OnOpen has started the emotions.
  if (!first) {
    Bind(mNPC, target, mMapMode);
    PlayEmotions();
  }
  if (reward) ShowRewards();
  else FillRewards(RewardGrid(), {});  // a talk that this one has replaced may have shown some
  // After Bind, which has loaded the sound path of the new line.
  PlayTextSound();
}

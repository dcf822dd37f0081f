/*
 * Turns a name from the command line into a function that fills the UI root with sample data and
 * opens a notice, question or screen there. The functions for general and login screens stand in a
 * fixed table; other files add theirs to a map through ShownByCode objects, which are constructed
 * before main. FindState searches the table, then the map. A state takes no arguments and returns
 * nothing: main.cpp finds its result by the children it leaves on the root.
 */
#include "states.h"

#include "engine/widgets/label.h"
#include "login/barrack_responses.h"
#include "login/character_creation.h"
#include "login/panel_announcement.h"
#include "login/panel_barracks.h"
#include "login/panel_server_list.h"
#include "net/messages/barrack.h"
#include "ui/custom_label.h"
#include "ui/item_cell.h"
#include "ui/notices.h"
#include "ui/panel_resources.h"
#include "ui/preview_model.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {
// The adjacent literals join into one text, long enough to wrap over several lines in a message
// box.
constexpr std::string_view kLong =
    "这次远征需要四名队友、十二支火把和两天的口粮。队长离开以后，队伍会解散，已经交出的口粮不会退回；掉线的队友可以在十"
    "分钟之内回来。"
    "如果有人在半路上放弃，其余的人可以继续走下去，但是宝箱会少一只。真的要现在出发吗？";

// As the character and pet screens do it.
void ShowModel(Ptr<Object> (*make)(Ptr<Object> root)) {
  // The model hangs below "MainModel" in the sample bag screen, and make gets that node as its
  // root. If make returns null, the screen stays up without a model.
  auto screen = OBJ::CreateObject("UI/Sample/Sample_Bag", UI::GetRoot(), true);
  auto model = make(screen->FindDeep("MainModel"));
  if (!model) return;
  model->SetLocalPosition({0, -108.52f, 0});
  model->SetLocalScale(260);
}

// The count may be 0 to 3, as it cuts a prefix from the three samples: 1 shows just the first.
// They differ in job, in experience and in the script and length of the name.
void ShowCharacters(int count) {
  const PKS_BC_CHARACTER_INFO all[] = {
      {.uid = 1, .jobID = "LongQS", .charName = "小鹿", .dummyBLWeapon = 20200101, .exp = 900000},
      {.uid = 2, .jobID = "ChuXinZ2", .charName = "西门吹雪飘飘", .dummyBLWeapon = 20200101, .exp = 120},
      {.uid = 3, .jobID = "ChuXinZ", .charName = "lantern_road", .dummyBLWeapon = 20200101, .exp = 5000}};
  // Replaces whatever was in the array, and must come before the panel opens and reads it.
  NET::BARRACK_RES::GetCharacterArray().assign(all, all + count);
  UI::SetVisiblePanel<Panel_Barracks>(true);
}

constexpr std::pair<std::string_view, State> kStates[] = {
    {"characters", [] { ShowCharacters(3); }},
    {"character", [] { ShowCharacters(1); }},
    {"create", [] { OBJ::CreateObject("Scene/CreateCharacter", UI::GetRoot(), true); }},
    {"create-woman",
     [] {
       auto scene = OBJ::CreateObject("Scene/CreateCharacter", UI::GetRoot(), true)->Get<Barracks>();
       // The click waits 0.3 s for the scene to start. That falls inside the half second of frames
       // that Show in main.cpp runs, and leaves 0.2 s for the change to be seen.
       scene->After(0.3, Bind(scene.Get(), [scene] { scene->OnMenuBtnClick(scene->object->FindDeep("BtnFeMale")); }));
     }},
    {"servers",
     [] {
       // The order counts: the groups must be loaded before their servers are entered in Items by
       // ID, and the recent ids 1 and 3 must be set before InitRecentList works on them.
       ServerManager::Instance().InitServerList();
       for (auto& [id, group] : ServerManager::Instance().Groups)
         for (auto& [name, item] : group->Items) ServerManager::Instance().Items.Set(item->ID, item);
       ServerManager::Instance().RecentList = {1, 3};
       ServerManager::Instance().InitRecentList();
       UI::GetPanel<Panel_ServerList>()->InitUI();
       UI::SetVisiblePanel<Panel_ServerList>(true);
     }},
    {"announcements",
     [] {
       // Fills AnnounceList, which the next line hands to the panel.
       NoticeManager::Inst().InitAnnounceList();
       UI::GetPanel<Panel_Announcement>()->Init(NoticeManager::Inst().AnnounceList);
       UI::SetVisiblePanel<Panel_Announcement>(true);
     }},
    {"notice", [] { UI::FloatingBox("背包已满，先整理一下吧"); }},
    {"trade", [] { UI::TradeSucceeded("购买成功", ""); }},
    {"pvp", [] { UI::PVPFloating("第三场战斗将在 30 秒后开始", {.width = 520}); }},
    {"question", [] { UI::MessageBox_YesNo("卖掉它？"); }},
    {"question-long", [] { UI::MessageBox_YesNo(kLong); }},
    {"info", [] { UI::MessageBox("服务器即将维护"); }},
    {"pay", [] { UI::AskToPay("钻石不足，要去充值吗？", ""); }},
    {"icons",
     [] {
       UI::MessageBoxInfo1("花费%Glod 1200 和%coin 30 可以重新挑战一次，成功率 50%，确定吗？", "MESSAGE_YES",
                           "MESSAGE_NO", true);
     }},
    {"buy",
     [] {
       UI::MessageBoxInfo(MESSAGE_BUYTYPE::DIAMOND, MESSAGE_TARGETTYPE::STAMINA,
                          {.costVal = 50, .targetVal = 120, .restTimeVal = 3});
     }},
    {"wait", [] { UI::Wait(); }},
    {"wait-text", [] { UI::Wait("正在连接服务器…"); }},
    {"bar", [] { UI::SetVisiblePanel<Panel_Resources>(true); }},
    {"hero",
     [] {
       ShowModel([](Ptr<Object> root) {
         return VekUtil::MakePreviewCharacter("ChuXinZ", {0, 0, 0, 0, 20200101}, root, true, true);
       });
     }},
    {"pet", [] { ShowModel([](Ptr<Object> root) { return VekUtil::MakePreviewPet("40001001", root, true, true); }); }},
    {"rules",
     [] {
       // The long text twice, as two paragraphs, to give the panel more than a message box holds.
       UI::SetVisiblePanel<Panel_Instruction>(true)->Init("远征说明", std::string(kLong) + "\n" + std::string(kLong));
     }},
};
}  // namespace

// Built on the first call, so the map exists for the constructors that run before main, whichever
// file is initialised first. A map at file level would not promise that.
static auto& OtherStates() {
  static std::map<std::string_view, State> states;
  return states;
}
// The map keeps the view and not a copy, so the name must live as long as the program, as a
// literal does. A name that is registered twice keeps the later function.
ShownByCode::ShownByCode(std::string_view name, State show) { OtherStates()[name] = show; }

// The table comes first, so a registered name that is also in kStates is never reached.
State FindState(std::string_view name) {
  for (auto& [known, state] : kStates)
    if (known == name) return state;
  auto found = OtherStates().find(name);
  return found == OtherStates().end() ? nullptr : found->second;
}

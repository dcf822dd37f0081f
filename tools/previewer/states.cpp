#include "states.h"

#include "actors/actor.h"
#include "actors/npc/panel_interaction_info.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/label.h"
#include "features/quests/quest_manager.h"
#include "player/actor_info.h"
#include "player/reward_info.h"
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
constexpr std::string_view kLong =
    "这次远征需要四名队友、十二支火把和两天的口粮。队长离开以后，队伍会解散，已经交出的口粮不会退回；掉线的队友可以在十"
    "分钟之内回来。"
    "如果有人在半路上放弃，其余的人可以继续走下去，但是宝箱会少一只。真的要现在出发吗？";

// As the character and pet screens do it.
void ShowModel(Ptr<Object> (*make)(Ptr<Object> root)) {
  auto screen = OBJ::CreateObject("UI/Sample/Sample_Bag", UI::GetRoot(), true);
  auto model = make(screen->FindDeep("MainModel"));
  if (!model) return;
  model->SetLocalPosition({0, -108.52f, 0});
  model->SetLocalScale(260);
}

// Somebody in town speaks that line.
void Talk(const char* npc, int line) {
  auto actor = Object::Make(npc)->Add<Actor>();
  actor->Info->jobID = npc;
  auto panel = UI::GetPanel<Panel_Interaction_Info>();
  panel->Bind(actor, line, false);
  panel->SetVisible(true, true);
}
void TalkWithReward(int id) {
  auto quest = Make<Quest>();
  quest->data = DataListManager::inst.GetData("Quest", id);
  quest->IsComplete = true;
  for (auto& reward : PLAYER::GetRewardList(quest->data, "Reward")) {
    auto parts = Split(reward, ":");
    quest->RewardList.push_back(PLAYER::ParseReward(parts[0], StrictInt(parts[2])));
  }
  QuestManager::curMainQuest = quest;
  Talk(quest->data.GetString("complete_trigger").c_str(), quest->data.GetInt("dialog_complete"));
}

constexpr std::pair<std::string_view, State> kStates[] = {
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
    {"hero", [] { ShowModel([](Ptr<Object> root) { return VekUtil::MakePreviewCharacter("ChuXinZ", {0, 0, 0, 0, 20200101}, root, true, true); }); }},
    {"pet", [] { ShowModel([](Ptr<Object> root) { return VekUtil::MakePreviewPet("40001001", root, true, true); }); }},
    {"talk", [] { Talk("TieJiang", 8103); }},
    {"talk-long", [] { Talk("ZhenZhang", 8101); }},
    {"talk-reward", [] { TalkWithReward(1002); }},
    {"rules",
     [] {
       UI::SetVisiblePanel<Panel_Instruction>(true)->Init("远征说明", std::string(kLong) + "\n" + std::string(kLong));
     }},
};
}  // namespace

State FindState(std::string_view name) {
  for (auto& [known, state] : kStates)
    if (known == name) return state;
  return nullptr;
}

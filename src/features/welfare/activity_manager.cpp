#include "features/welfare/activity_manager.h"

#include "app/steps.h"
#include "config/data_list_manager.h"
#include "features/recharge/gift_packs.h"
#include "features/welfare/panel_activity.h"
#include "features/welfare/panel_activity_reward.h"
#include "hud/panel_player_info_simple.h"
#include "net/handlers.h"
#include "net/messages/quests.h"
#include "net/requests/welfare.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

namespace {

using ActivityClaim = PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;

std::optional<std::string> s_boxState;
ActivityManager::Reply s_boxReply;

struct QuestClaim {
  ActivityClaim type;
  ActivityManager::Reply reply;
};
std::optional<QuestClaim> s_questClaim;

void ShowLiveness() {
  if (auto screen = UI::GetPanelExist<Panel_Activity>()) screen->Invalidate();
}

}  // namespace

void ActivityManager::Reset() {
  questList.clear();
  boxList.clear();
  curActivityValue = 0;
  s_boxState.reset();
  s_boxReply = nullptr;
  s_questClaim.reset();
}
void CharacterEnd::Activities() { ActivityManager::Reset(); }

bool ActivityManager::IsHaveRedDot() {
  return CanOpenBox() || std::ranges::any_of(questList, [](auto& quest) {
           return quest->ActiveType == ActivityQuest::Stamina && quest->Count != quest->CountMax &&
                  StaminaWindow::Current();
         });
}
void QuietArrival::Activities() {
  if (ActivityManager::IsHaveRedDot()) RedEventManager::Raise(RedEvent::ActivityBox);
}

// --- quests

void ActivityManager::Invalidate(const Row& quest, const PKS_ZC_QUEST& msg) {
  if (auto known = GetQuest(msg.quest_id)) known->Invalidate(msg.complete_count);
  else if (quest) questList.push_back(Make<ActivityQuest>(quest, msg.quest_id, msg.complete_count));
  ShowLiveness();
  auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>();
  if (hud && hud->IsVisible() && PLAYER::CurrentActorInfo()) hud->Invalidate_Activity();
}

Shared<ActivityQuest> ActivityManager::GetQuest(int id) {
  for (auto& quest : questList)
    if (quest->Id == id) return quest;
  return nullptr;
}

// By insertion, which any order is safe with.
void ActivityManager::SortQuestList() {
  for (int i = 1; i < questList.Count(); ++i)
    for (int j = i; j > 0 && questList[j]->ComesBefore(*questList[j - 1]); --j)
      std::swap(questList[j], questList[j - 1]);
}

void ActivityManager::OpenWipeoutObtain(int depth) {
  for (auto& quest : questList) {
    if (quest->ActiveType != ActivityQuest::SweepTickets) continue;
    return Panel_ActivityReward::Show(quest)->SetDepth(depth);
  }
}

// --- chests

void ActivityManager::InitBoxList(std::string_view boxState) {
  s_boxState = boxState;
  CheckBoxState();
}

void ActivityManager::CheckBoxState() {
  constexpr std::size_t Chests = 5;
  auto player = PLAYER::CurrentActorInfo();
  auto bands = DataListManager::inst.GetDataList("ActivityReward");
  if (!player || !bands || !s_boxState) return;
  boxList.clear();
  for (Row band : *bands) {
    if (player->level < band.GetInt("MinLv") || player->level > band.GetInt("MaxLv")) continue;
    for (std::size_t i = 0; i < Chests; ++i) {
      const bool isOpened = i < s_boxState->size() && (*s_boxState)[i] != '0';
      boxList.push_back(Make<ActivityBox>(band, static_cast<int>(i) + 1, isOpened, curActivityValue));
    }
    return;
  }
}

Shared<ActivityBox> ActivityManager::CurBox() {
  Shared<ActivityBox> current = boxList.empty() ? nullptr : boxList.front();
  for (auto& box : boxList) {
    if (box->MyState == ActivityBoxState::Active) return box;
    if (box->MyState == ActivityBoxState::Received) current = box;
  }
  return current;
}

Shared<ActivityBox> ActivityManager::PreBox() {
  for (auto& box : boxList)
    if (box->MyState != ActivityBoxState::Received) return box;
  return nullptr;
}

int ActivityManager::ActivityValueMax() { return boxList.empty() ? 0 : boxList.back()->MyActivityValue; }

bool ActivityManager::CanOpenBox() {
  auto box = CurBox();
  return box && box->MyState == ActivityBoxState::Active;
}

bool NET::GAME_RES::OnActivityBoxInfo(const PKS_ZC_ACTIVITY_VALUE& m) {
  ActivityManager::curActivityValue = m.Num;
  ActivityManager::InitBoxList(m.BoxState);
  ShowLiveness();
  RedEventManager::Raise(RedEvent::ActivityBox);
  return true;
}

// --- claims

void ActivityManager::GetReward(Reply reply) {
  s_boxReply = std::move(reply);
  NET::GAME_REQ::Request_ActivityGetReward(ActivityClaim::Box);
}

void ActivityManager::GetRes(const ActivityQuest& quest, Reply reply) {
  const auto type = quest.ActiveType == ActivityQuest::SweepTickets ? ActivityClaim::WipeOut
                    : quest.ActiveType == ActivityQuest::MonthCard  ? ActivityClaim::DiamondMonth
                    : quest.ActiveType == ActivityQuest::WeekCard   ? ActivityClaim::DiamondWeek
                                                                    : ActivityClaim::Physical;
  s_questClaim = {type, std::move(reply)};
  NET::GAME_REQ::Request_ActivityGetReward(type);
}

void ActivityManager::OnGetReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  const auto type = static_cast<ActivityClaim>(m.Type);
  ShowLiveness();
  if (type == ActivityClaim::Box) std::exchange(s_boxReply, nullptr)(m);
  else if (s_questClaim && s_questClaim->type == type) std::exchange(s_questClaim, std::nullopt)->reply(m);
  else GiftPacks::OnMemberCardReward(m);
}

bool NET::GAME_RES::OnGetActivityReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  ActivityManager::OnGetReward(m);
  return true;
}

#include "features/welfare/activity_manager.h"

#include "app/steps.h"
#include "config/data_list_manager.h"
#include "features/recharge/gift_packs.h"
#include "features/welfare/panel_activity.h"
#include "features/welfare/panel_activity_reward.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/quests.h"
#include "net/messages/welfare.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

static void ShowLiveness() {
  if (auto screen = UI::GetPanelExist<Panel_Activity>()) screen->Invalidate();
}

void ActivityManager::Reset() {
  questList.clear();
  boxList.clear();
  curActivityValue = 0;
  curBoxState.reset();
  curQuest = nullptr;
  ActivityBox::rewardCallback = nullptr;
}
void CharacterEnd::Activities() { ActivityManager::Reset(); }

bool ActivityManager::IsHaveRedDot() {
  return CanOpenBox() || std::ranges::any_of(questList, [](auto& quest) {
           return quest->ActiveType == ActivityQuest::Stamina && quest->Count != quest->CountMax &&
                  StaminaWindow::GetCurTimeAry();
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
  auto hud = UI::Hud();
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

Ptr<IPanel> ActivityManager::OpenWipeoutObtain() {
  for (auto& quest : questList)
    if (quest->ActiveType == ActivityQuest::SweepTickets) return Panel_ActivityReward::Show(quest);
  return nullptr;
}

// --- chests

void ActivityManager::InitBoxList(std::string_view boxState) {
  curBoxState = boxState;
  CheckBoxState();
}

void ActivityManager::CheckBoxState() {
  constexpr std::size_t Chests = 5;
  auto player = PLAYER::CurrentActorInfo();
  auto bands = DataListManager::inst.GetDataList("ActivityReward");
  if (!player || !bands || !curBoxState) return;
  boxList.clear();
  for (Row band : *bands) {
    if (player->level < band.GetInt("MinLv") || player->level > band.GetInt("MaxLv")) continue;
    for (std::size_t i = 0; i < Chests; ++i) {
      const bool isOpened = i < curBoxState->size() && (*curBoxState)[i] != '0';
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

namespace NET::GAME_RES {

void OnActivityBoxInfo(const PKS_ZC_ACTIVITY_VALUE& m) {
  ActivityManager::curActivityValue = m.Num;
  ActivityManager::InitBoxList(m.BoxState);
  ShowLiveness();
  RedEventManager::Raise(RedEvent::ActivityBox);
}

}  // namespace NET::GAME_RES

// --- claims

void ActivityManager::OnGetReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  ShowLiveness();
  if (m.Type == PKS_ZC_GET_ACTIVITY_REWARD::ActivityType::Box) ActivityBox::GetRewardResult(m);
  else if (curQuest && curQuest->IsAnsweredBy(m)) std::exchange(curQuest, nullptr)->GetResResult(m);
  else GiftPacks::OnMemberCardReward(m);
}

int ActivityManager::CardDays() { return DataListManager::inst.GetData("RecoveryConfig", 11).GetInt("RecValue"); }

namespace NET::GAME_RES {

void OnGetActivityReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) { ActivityManager::OnGetReward(m); }

}  // namespace NET::GAME_RES

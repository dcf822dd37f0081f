// The pairings, the ways into a battle, and the results of the week.
#include <algorithm>

#include "features/dungeons/dungeon_info.h"
#include "features/family/family_manager.h"
#include "features/family/reward_lists.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/panel_family_battle_entry.h"
#include "features/family_war/war_rewards.h"
#include "net/messages/family_war.h"
#include "net/requests/family.h"
#include "net/requests/family_war.h"
#include "player/currencies.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

using War = FamilyBattleManager;

// Null for a group that is not there and for a place past its end; place must not be negative. The
// pointer leads into familyDic, so it must not be kept until the next OnFamilyWarList, which
// refills the lists.
const War::BattleFamiyInfo* War::SemiFinalist(int group, int place) {
  const auto* families = familyDic.Find(group);
  return families && place < families->Count() ? &(*families)[place] : nullptr;
}

bool War::IsOfficer() { return FamilyManager::PlayerIsTop() || FamilyManager::IsSecond(); }
bool War::IsFinalist(std::string_view family) {
  return std::ranges::count(winnerList, family, &Names::value_type::second);
}
// winnerList holds names without ids, so finalists are matched by name, while the semi-final test
// below goes by id.
bool War::IsMemberOfCompetition() { return FamilyManager::CurInfo && IsFinalist(FamilyManager::CurInfo->Name); }
bool War::IsMemberofSemiCompetition() {
  for (auto& [group, families] : familyDic)
    if (std::ranges::count(families, FamilyManager::RealTimeFamilyId, &BattleFamiyInfo::Id)) return true;
  return false;
}

// Works in two steps: the first call asks for the war's list, whose answer opens the entry screen,
// and a call while that screen is shown enters the battle.
void War::OpenFamilyBattleEntry() {
  if (FamilyManager::RealTimeFamilyId == -1) UI::FloatingMessage("FamilyFirst");  // the player left it after the call
  else if (UI::IsPanelVisible<Panel_FamilyBattleEntry>()) Enter();
  else UpdateFamilyBattleEntry();
}
void War::UpdateFamilyBattleEntry() { NET::GAME_REQ::Request_GetFamilyWarInfo(); }

void War::Enter() {
  // Returns before the wait goes up, since no answer would come to release it.
  if (!IsEntering() && !IsFighting()) return;
  UI::Wait();
  // From FinalEnter on there is one map for both finalists; before that the family's slot decides.
  NET::GAME_REQ::Request_EnterFamilyWar(myState >= State::FinalEnter ? dungeonAry[2] : GetDungeonID());
}

// The lower slots of the two groups meet on the first map, the higher ones on the second.
int War::GetDungeonID() {
  // The place is also the index of the map: a family at place 1 of either group gets
  // dungeonAry[1]. A family in neither group gets -1.
  for (int place : {0, 1})
    for (int group : {1, 2})
      if (const auto* family = SemiFinalist(group, place); family && family->Id == FamilyManager::RealTimeFamilyId)
        return dungeonAry[place];
  return -1;
}

void War::CheckWatch(Callback<void()> choose) {
  if (myState == State::FinalProcess) return NET::GAME_REQ::Request_EnterFamilyWar(dungeonAry[2]);
  if (myState != State::SemiProcess) return UI::FloatingMessage("FamilyBattleCantWatch");
  // Both groups must be present, because At is used on them next.
  if (!familyDic.Contains(1) || !familyDic.Contains(2)) return;
  const int first = familyDic.At(1).Count(), second = familyDic.At(2).Count();
  if (first == second && (first == 1 || first == 2)) choose();
  else if (first == 2 && second < 2) NET::GAME_REQ::Request_EnterFamilyWar(dungeonAry[0]);
  else if (first < 2 && second == 2) NET::GAME_REQ::Request_EnterFamilyWar(dungeonAry[1]);
}

// Holding none of this currency means that the reward can still be claimed.
bool War::IsFamilyRewardEnable() { return PLAYER::HeldCoin(CurrenciesType::FamilyWarReward) == 0; }
void War::GetReward() {
  // OnFamilyWarGetReward releases this wait, after a failure as well.
  UI::Wait();
  NET::GAME_REQ::Request_GetFamilyWarReward();
}

// The type is kept in RankType as it is sent.
void War::SendWeekRank(int type) { NET::GAME_REQ::FamilyRank(RankType = type); }

namespace NET::GAME_RES {

void OnFamilyWarList(const PKS_ZC_FAMILY_WAR_LIST& m) {
  // The message puts all rounds into one list, told apart by sort: 1 to 4 are the entrants, 5 and
  // 6 the finalists, 7 the champion.
  enum Slot { FirstEntrant = 1, LastEntrant = 4, FirstFinalist, SecondFinalist, Champion };
  // The groups stay in familyDic and just their lists are emptied, so an absent family shows as a
  // short list.
  for (auto& [group, families] : War::familyDic) families.clear();
  War::winnerList.clear();
  War::oldWinnerList.clear();
  for (auto& family : m.familyList) {
    const int slot = family.sort;
    // Slots 2 and 3 form group 1, slots 1 and 4 group 2. Sorted by Rank below, the groups become
    // {2, 3} and {1, 4}, so with all four present 1 meets 2 at place 0 and 4 meets 3 at place 1.
    if (slot >= FirstEntrant && slot <= LastEntrant)
      War::familyDic[slot == 2 || slot == 3 ? 1 : 2].push_back({family.fid, family.familyName, slot});
    if (slot == FirstFinalist || slot == SecondFinalist) War::winnerList.emplace_back(slot, family.familyName);
    if (slot == Champion) War::winnerFamily = family.familyName;
  }
  for (auto& family : m.hitoryList) War::oldWinnerList.emplace_back(family.sort, family.familyName);
  for (auto& [group, families] : War::familyDic) std::ranges::sort(families, {}, &War::BattleFamiyInfo::Rank);
  // Pairs compare by their first part, so finalist 5 comes before 6 in whatever order they
  // arrived. WarBracketView counts on that for its two places.
  std::ranges::sort(War::winnerList);
  std::ranges::sort(War::oldWinnerList);

  War::InitFromXML();
  War::UpdateState();
  // A late answer changes nothing in the battle.
  if (!War::isInFamilyWar() && UI::IsWanted<Panel_FamilyBattleEntry>()) {
    // Those who may not fight get the entry screen as spectators.
    War::IsAudience = !m.CanWar;
    UI::SetVisiblePanel<Panel_FamilyBattleEntry>(true)->Invalidate();
  }
}

void OnFamilyWarEnter(const PKS_ZC_ENTER_FAMILY_WAR& m) {
  UI::ReleaseWait();
  // After a refusal the entry screen stays open; the wait is gone in both cases.
  if (m.Result == PKS_ZC_ENTER_FAMILY_WAR::RESULT::SUCCESS) UI::HidePanel<Panel_FamilyBattleEntry>();
}

void OnNoticeFamilyWarMember(const PKS_ZC_NOTICE_FAMILY_WAR_MEMBER&) {
  if (PLAYER::IsInDungeon) return;
  // A yes takes the usual way in: the list is asked for first, unless the entry screen is already
  // shown.
  UI::MessageBox_YesNo("FamilyWarNoticeMember", [](bool isYes) {
    if (isYes) War::OpenFamilyBattleEntry();
  });
}

void OnFamilyWarGetReward(const PKS_ZC_GET_FAMILY_WAR_REWARD& m) {
  UI::ReleaseWait();
  if (m.Result != PKS_ZC_GET_FAMILY_WAR_REWARD::RESULT::SUCCESS) UI::FloatingMessage("BoxGetFailed");
  else
    UI::SetVisiblePanel<Panel_FamilyBattleRewardReceive>(true)->Init(ParseRewardRanges(m.FamilyWar),
                                                                     ParseRewardRanges(m.Guide));
}

}  // namespace NET::GAME_RES

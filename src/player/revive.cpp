/*
 * Finds the revive rules of the current map and answers questions about them from that one row.
 * UpdateReviveInfo has to run first on each map, since it fills reviveData and resets the count on
 * which the waiting time and the limit depend.
 */
#include "player/revive.h"

#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/quests/quest_manager.h"
#include "scene/map_manager.h"

namespace PLAYER {

Row reviveData;
int curReviveTimes = 0;

void UpdateReviveInfo() {
  curReviveTimes = 0;
  Row zone = DataListManager::inst.GetData("Zone", MapManager::zoneID);
  reviveData = DataListManager::inst.GetData("Revive", zone.GetInt("Revive"));
}
bool CanRevive() { return static_cast<bool>(reviveData); }

ReviveType GetReviveType() {
  // The first flag that is 1 wins, in this order.
  if (reviveData.GetInt("IsHome") == 1) return ReviveType::Home;
  if (reviveData.GetInt("IsEntrance") == 1) return ReviveType::Entrance;
  if (reviveData.GetInt("IsImmediately") == 1) return ReviveType::Immediately;
  return ReviveType::Home;
}
int ReviveSeconds() {  // longer with each time
  auto seconds = SplitInts(reviveData.Get("Time"), "|");
  if (seconds.empty()) return 0;
  // With "5|10|20" a count of 0 waits 5 seconds and a count of 2 waits 20, as does any higher one.
  return seconds[std::min(static_cast<std::size_t>(std::max(curReviveTimes, 0)), seconds.size() - 1)];
}
bool ExceededLimit() { return curReviveTimes >= reviveData.GetInt("Limit"); }
int ReviveCost() { return reviveData.GetInt("Cost"); }
bool IsBossDungeon() {
  constexpr int BossRules = 6;  // a row of "Revive"
  return CanRevive() && reviveData.ID() == BossRules;
}

bool IsFirBorn() {
  constexpr int FirstQuest = 100;
  // Having no main quest at all counts as the beginning too.
  return !QuestManager::curMainQuest || QuestManager::curMainQuest->ID == FirstQuest;
}

}  // namespace PLAYER

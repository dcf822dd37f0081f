/*
 * Keeps the state of a tower run and hands it to two panels. A countdown message goes through
 * OnTowerDungeon to RefreshTower, which updates the shared counters and then the overlay; a reward
 * message is turned into Result, and the result panel opens. TotalScore and TotalWave read the
 * zone of PLAYER::CurDungeonInfo, so that must be set before they are called.
 */
#include "features/teams/tower_dungeon.h"

#include <algorithm>

#include "config/data_list_manager.h"
#include "config/rows.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/panel_tower.h"
#include "features/teams/panel_tower_result.h"
#include "net/messages/dungeons.h"
#include "net/messages/teams.h"
#include "player/player.h"
#include "ui/ui.h"

namespace TowerDungeon {

int restScore = 0, curWave = 0, towerTime = 0;
BattleResult Result;

void ResetTowerInfo() { restScore = curWave = towerTime = 0; }

static Row TowerZone() { return DataListManager::inst.GetData("Zone", PLAYER::CurDungeonInfo->SceneID); }
int TotalScore() { return TowerZone().GetInt("MaxScore"); }
int TotalWave() { return TowerZone().GetInt("MaxCount"); }
int TotalRewardCnt() { return ConstConfig().GetInt("TowerRewardCount"); }
int ThresholdMonster() { return ConstConfig().GetInt("TowerThresholdMonsterCnt"); }

BattleResult::BattleResult(const PKS_ZC_DUNGEON_REWARD& m) {
  // Without this part all members keep their defaults, and m.Rewards isn't read either.
  if (!m.teamDefendReward) return;
  const TEAM_DEFEND_EXT_REWARD& defence = *m.teamDefendReward;
  IsWin = defence.Score > 0;
  Score1 = defence.Count;
  Score2 = defence.Kill;
  for (auto& item : defence.Rewards) RewardEx.push_back({item.RewardId, item.Number});
  for (auto& item : m.Rewards) RewardList.push_back({item.RewardId, item.Number});
  for (auto& member : defence.rankList) {
    RankList.push_back({member.rank, member.name, member.damage});
    // A player who isn't in the list keeps rank 0 and kill count 0.
    if (member.uid != PLAYER::current_character_uid) continue;
    teamRank = member.rank;
    ownKillCnt = member.damage;
  }
}

void OnResult(const PKS_ZC_DUNGEON_REWARD& m) {
  Result = BattleResult(m);
  UI::SetVisiblePanel<Panel_TowerResult>(true);
}

void RefreshTower(const PKS_ZC_DUNGEON_COUNT_DOWN& m) {
  // Starting from the maximum lets the first message show a loss: with MaxScore 20 and a Score of
  // 18, the overlay warns.
  if (restScore == 0) restScore = TotalScore();
  curWave = m.Count;
  // Rounds down: 2999 gives 2, while 999 gives 0, and then NextWave isn't called.
  towerTime = m.Time / 1000;
  auto overlay = UI::SetVisiblePanel<Panel_Tower>(true);
  // Must come before restScore takes the new value, or no drop would be seen.
  if (m.Score < restScore) overlay->Warnning();
  restScore = std::max(0, m.Score);
  if (towerTime > 0) overlay->NextWave(towerTime);
  overlay->Refresh();
  if (UI::IsPanelVisible<Panel_TowerResult>()) UI::GetPanel<Panel_TowerResult>()->UpdateScoreReward();
}

}  // namespace TowerDungeon

namespace NET::GAME_RES {

void OnTowerDungeon(const PKS_ZC_DUNGEON_COUNT_DOWN& m) {
  // A message that comes after the way back would put the overlay over the world.
  if (PLAYER::IsInDungeon && PLAYER::CurDungeonInfo) TowerDungeon::RefreshTower(m);
}

}  // namespace NET::GAME_RES

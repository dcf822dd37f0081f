#pragma once
#include <string>
#include <vector>

#include "ui/rewards.h"

struct PKS_ZC_DUNGEON_COUNT_DOWN;
struct PKS_ZC_DUNGEON_REWARD;

// Tower defence: monsters come in waves, and only so many of them may get through.
namespace TowerDungeon {

extern int restScore;           // how many still may; 0 before the first wave
extern int curWave, towerTime;  // seconds until the next one
void RefreshTower(const PKS_ZC_DUNGEON_COUNT_DOWN& m);
void ResetTowerInfo();

int TotalScore();  // of the dungeon that the player is in
int TotalWave();
int TotalRewardCnt();    // rewarded runs in a day
int ThresholdMonster();  // from this restScore down, the warning is at its brightest

struct BattleMemInfo {
  int rank = 0;
  std::string Name;
  int killCnt = 0;
};
struct BattleResult {
  BattleResult() = default;
  explicit BattleResult(const PKS_ZC_DUNGEON_REWARD& m);

  bool IsWin = false;
  int Score1 = 0, Score2 = 0;  // waves and kills of the team
  int teamRank = 0, ownKillCnt = 0;
  std::vector<BattleMemInfo> RankList;
  std::vector<UI::Reward> RewardEx, RewardList;
};
extern BattleResult Result;

void OnResult(const PKS_ZC_DUNGEON_REWARD& m);  // shows it, whether won or lost

}  // namespace TowerDungeon

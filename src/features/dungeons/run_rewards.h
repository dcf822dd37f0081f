#pragma once
#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "player/reward_info.h"

// What the present run has brought, and what it allows.
namespace PLAYER {
extern base::List<base::Shared<RewardInfo>> PVERewards;
void ResetPVEReward();
void ResetPVESeconds();                        // the dungeon of experience begins a new day
extern base::OrderedMap<int, Row> PVEDataDic;  // stage of monsters slain → its row of "ZoneMonster"
extern bool ShowQuickFinish;                   // the dungeon may be ended at once
void SendDungeonLeave();                       // out of the present one

// Adds to the one of that id, or begins it.
void AddReward(base::List<base::Shared<RewardInfo>>& rewards, int id, int num);
}  // namespace PLAYER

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

void SendDungeonLeave();  // out of the present one
// The town may be full. By then the result screen has closed, and the player has nothing left to tap: so the game
// repeats the request by itself until it has left that run.
void BeginLeaving();  // the player has requested to leave, in whatever way …
void LeaveLater();    // … and has to stay for now

// Adds to the one of that id, or begins it.
void AddReward(base::List<base::Shared<RewardInfo>>& rewards, int id, int num);
}  // namespace PLAYER

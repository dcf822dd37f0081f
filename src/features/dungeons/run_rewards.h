#pragma once
#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "player/reward_info.h"
#include "ui/panel.h"

class DungeonInfo;

// What the present run has brought, and what it allows.
namespace PLAYER {
extern base::List<base::Shared<RewardInfo>> PVERewards;
extern base::OrderedMap<int, Row> PVEDataDic;       // stage of monsters slain → its row of "ZoneMonster"
extern bool ShowQuickFinish;                        // the dungeon may be ended at once
extern base::Shared<DungeonInfo> CurWLDungeonInfo;  // the stage of the wonderland that the player is in
void SendDungeonLeave();                            // out of the present one
}  // namespace PLAYER

// Rewards with experience and gold.
class Panel_PVEReward : public IPanel {
 public:
  void Init(const base::List<base::Shared<PLAYER::RewardInfo>>& rewards, int exp, int gold);
};

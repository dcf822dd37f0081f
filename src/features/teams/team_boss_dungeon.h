#pragma once
#include "config/data_list.h"

// A boss of the world, whom teams fight in a dungeon of its own.
struct TeamBossDungeon : base::Tracked {
  explicit TeamBossDungeon(const Row& npc);  // the boss, a row of "NPC"
  Row mData;                                 // of the table "TeamBossNPC"
  int DungeonID() const { return mData.ID(); }
};

namespace PLAYER {
extern base::Shared<TeamBossDungeon> curTBDInfo;  // the one that the player wants to fight, or none
}

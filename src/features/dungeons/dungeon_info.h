#pragma once
#include "base/ref.h"

// One stage that the player can enter.
class DungeonInfo : public base::Tracked {
 public:
  int ID = 0;
  int DungeonType = 0;
};

namespace PLAYER {
base::Shared<DungeonInfo> GetDungeonInfo(int id);  // or none
extern bool IsInDungeon;
extern base::Shared<DungeonInfo> CurDungeonInfo;  // the one that the player is in, or none
enum class DungeonMode { None, Dungeon, WonderLand, Arena, Runfor, TeamBoss };
extern DungeonMode DungeonResMode;  // what the result on show belongs to
}  // namespace PLAYER

#pragma once
#include "base/ref.h"

// One stage that the player can enter.
class DungeonInfo : public base::Tracked {
 public:
  int ID = 0;
  int DungeonType = 0;  // one of DEF_DUNGEON
  int SceneID = 0;
};

namespace DEF_DUNGEON {
inline constexpr int Normal = 1, Elite = 2, Arena = 3, WonderLand = 4, Coin = 6, Exp = 7, Treasure = 8,
                     TeamNormal_1 = 9, TeamNormal_2 = 10, TeamNormal_3 = 11, TeamBoss = 12, ArenaForFun = 13,
                     TeamGuard = 14, TeamTreasure = 15, RunFor = 16, SingleByKey = 17, TeamByKey = 18, OnHook = 19,
                     FamilyParty = 20, Family = 21, FamilyBattle = 22, Tower = 23, Wedding = 24;
}

namespace PLAYER {
base::Shared<DungeonInfo> GetDungeonInfo(int id);  // or none
extern bool IsInDungeon;
extern base::Shared<DungeonInfo> CurDungeonInfo;  // the one that the player is in, or none
extern bool IsChallenageNPC;                      // the player was sent there by somebody in town

enum class DungeonMode { None, Dungeon, WonderLand, Arena, Runfor, TeamBoss };
extern DungeonMode DungeonModeInfo;
bool IsDungeonOnClient();  // the client fights it by itself
inline bool IsInDungeonMode() { return DungeonModeInfo != DungeonMode::None; }
extern DungeonMode DungeonResMode;  // what the result on show belongs to
}  // namespace PLAYER

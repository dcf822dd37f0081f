#pragma once
#include <string>

#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "features/dungeons/conditions.h"

// One stage by its row of a table, and how far the player has come with it. The stages of the wonderland have a
// record of their own beside this one, WLDungeonInfo.
struct SoloStage : base::Tracked {
  struct MonsterInfo {
    bool IsBoss = false;
    int ID = 0;  // a row of "Monster"
  };
  enum Stat { Lock, UnLock, Processing };  // not reached yet, passed, the next one to play

  int ID = 0;
  std::string Name;
  int SceneID = 0;
  int LevelReq = 0, PowerCost = 0;
  int PreDungeonID = 0, NextDungeonID = 0;  // in its chain, which ends with a negative one
  int storeGroup = 0;                       // the lottery after a victory: a row of "DungeonLotteryConfig"
  base::List<MonsterInfo> MonsterList;
  base::List<PLAYER::VictoryCondition> VictoryCondition;
  base::List<PLAYER::StarCondition> StarCondition;

  int StarNum = 0;          // earned so far
  bool IsFirReward = true;  // the rewards of the first victory are still to be had
};

class DungeonInfo : public SoloStage {
 public:
  Row DungeonData;      // of the table "Stage"
  int DungeonType = 1;  // one of DEF_DUNGEON
  std::string Instruction, RoleDescription;
  std::string IconName, AtlasName;
  int TaskReq = 0;                            // the main quest has to be beyond this one
  int LeastPCCnt = 0;                         // players
  int MapID = 0, IndexInMap = 0;              // its area and its place there, both from 1
  base::List<std::string> Reward, FirReward;  // ids of things that may be won

  Stat DungeonStat = Lock;
  int MaxEnterCnt = 0, RestEnterCnt = 0;  // entries of the day, and those left
  int BuyRestTime = 0;                    // how often these can still be bought anew

  bool CanEnter() const;
  int OpenLevel() const;  // the level that the player still lacks

  // --- as a place where things are found
  const std::string& CNName() const { return Name; }
  bool IsOpen() const { return DungeonStat != Lock; }
  void Go();  // shows it to the player
  const std::string& Icon() const { return IconName; }
  const std::string& Altas() const { return AtlasName; }
  std::string Description() const;
};

namespace DEF_DUNGEON {
inline constexpr int Normal = 1, Elite = 2, Arena = 3, WonderLand = 4, Coin = 6, Exp = 7, Treasure = 8,
                     TeamNormal_1 = 9, TeamNormal_2 = 10, TeamNormal_3 = 11, TeamBoss = 12, ArenaForFun = 13,
                     TeamGuard = 14, TeamTreasure = 15, RunFor = 16, SingleByKey = 17, TeamByKey = 18, OnHook = 19,
                     FamilyParty = 20, Family = 21, FamilyBattle = 22, Tower = 23, Wedding = 24;
inline constexpr int StarNum = 3;
}  // namespace DEF_DUNGEON

namespace PLAYER {
base::Shared<DungeonInfo> GetDungeonInfo(int id);  // or null
extern bool IsInDungeon;
extern base::Shared<DungeonInfo> CurDungeonInfo;  // the one that the player is in or looks at, or null
extern bool IsChallenageNPC;                      // the player was sent there by somebody in town
extern bool IsFromForFun;                         // the last one was a friendly duel

enum class DungeonMode { None, Dungeon, WonderLand, Arena, Runfor, TeamBoss };
extern DungeonMode DungeonModeInfo;
bool IsDungeonOnClient();  // the client fights it by itself
bool IsInDuel();           // against one other player
inline bool IsInDungeonMode() { return DungeonModeInfo != DungeonMode::None; }
extern DungeonMode DungeonResMode;  // DungeonModeInfo, kept after the end until the player is back in the world
SoloStage& RunStage();              // of the run, until the player is back in the world; throws without any
}  // namespace PLAYER

#pragma once
#include <string>

#include "base/list.h"
#include "base/ordered_map.h"
#include "config/data_list.h"

struct PKS_ZC_DUNGEON_REWARD;

// A boss of the world: it stands on a map, and teams fight it in a dungeon of its own. Without a row all reads as
// empty or 0.
struct TeamBossDungeon : base::Tracked {
  static base::Shared<TeamBossDungeon> OfDungeon(int dungeonID);
  static base::Shared<TeamBossDungeon> OfMap(int mapID);  // the first one there
  static base::Shared<TeamBossDungeon> OfNPC(int npcID);
  explicit TeamBossDungeon(Row boss);  // of "TeamBossNPC"

  int DungeonID = 0, MapID = 0;
  int MinLevelReq = 0, MaxLevelReq = 0;  // 0: no upper limit
  int MemberCntLimit = 0;                // the fewest players
  std::string BossIcon, BossName, BossLevel;
  std::string NPCName;  // of its row in "NPC"
  std::string BossMapName, BossReward, BossDesc;
};

namespace PLAYER {
extern base::Shared<TeamBossDungeon> curTBDInfo;  // the one that the player wants to fight, or null
// All of them by their lowest level, in the order of the table.
base::OrderedMap<int, base::List<base::Shared<TeamBossDungeon>>> teamBossDungeonDic();

enum class BossChecks { Captain, WholeTeam };  // whose levels the game looks at before it asks
void EnterTeamBossDungeon(BossChecks checks);  // or a notice says why not, also for the server's refusal

// --- nothing in the game calls this
bool MoveToTeamBossZone();  // false: the player is there already
}  // namespace PLAYER

namespace TeamBoss {
void OnResult(const PKS_ZC_DUNGEON_REWARD& m);  // keeps it, and shows that the fight is over
bool HasResult();
void ShowResult();  // back in the world, once
}  // namespace TeamBoss

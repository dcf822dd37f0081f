#pragma once
#include <string_view>

#include "base/callback.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "features/dungeons/dungeon_info.h"

class DungeonMap;

// All dungeons, made from the tables once, and how far the player has come in each chain of them.
namespace PLAYER {

using DungeonsByID = base::OrderedMap<int, base::Shared<DungeonInfo>>;
extern base::OrderedMap<int, DungeonsByID> TotalDungeonInfo;             // by type
extern base::OrderedMap<int, base::List<int>> DungeonList;               // ids by type, except those of the areas
extern base::OrderedMap<int, base::Shared<DungeonInfo>> ProcessingInfo;  // by type: the next one to play
const DungeonsByID& DungeonsOf(int type);                                // empty without any
inline const DungeonsByID& TotalEliteDungeonInfo() { return DungeonsOf(DEF_DUNGEON::Elite); }

// --- look-ups
const base::List<base::Shared<DungeonMap>>& DungeonMapInfo();  // the areas in order
base::Shared<DungeonInfo> GetTeamDungeon(int scene);           // or null
bool IsWorldBossDungeon(int scene);
bool IsTeamGuardDungeon(int scene);
int GetPassedMapCnt(int mode);  // how many areas the player has reached
bool SingleDunRedDot();         // a box of any area can be opened

// --- progress, as the server reports it
struct PassedDungeon {
  int ID = 0, Stars = 0, RestEnterCnt = 0, BuyRestTime = 0;
};
void ResetDungeons();  // nothing is passed
void UpdatePassedDungeon(const PassedDungeon& passed, std::string_view starState = {});
// One character for each star, "1" for an earned one. The first is that of the victory itself.
void UpdateStarConditionStatus(base::List<StarCondition>& conditions, std::string_view starState);
void SetProcessingDungeon();
void UpdateDungeonBoxStatus(int area, int mode, int opened);  // the area from 0

// For screens that show boxes and entries: these run after the server's answers.
extern base::Callback<void()> ReflushBox, ReflushBoxEvent;
extern base::Callback<void(int mode)> ReflushBenefitRest;
extern base::Signal<int> ReflushTeamRest;

// Players whose invitations to teams and to duels are not to be shown any more.
extern base::List<int> InviteBlackUIDList, FunBlackUIDList;

// --- readers of cells that the tables of all dungeons share
void ReadStage(const Row& row, SoloStage& stage);
base::List<SoloStage::MonsterInfo> GetMonsterList(std::string_view cell);
base::List<VictoryCondition> GetVicitoryContitionList(std::string_view cell);
base::List<StarCondition> GetStarConditionList(std::string_view cell);
std::string_view InLanguage(const Row& row, std::string_view column);  // "Name" → the cell "NameCHS"

// --- nothing in the game calls these
inline const DungeonsByID& TotalNormalDungeonInfo() { return DungeonsOf(DEF_DUNGEON::Normal); }
base::Shared<DungeonInfo> GetTeamDungeonByID(int dungeonID);  // or null
bool IsTowerDungeon(int scene);
int GetDungeonBenefitMode(int dungeonID);          // its type, or -1
bool GetDungeonMapIdx(int dungeonID, int& index);  // its area, or -1; true for an ordinary one

}  // namespace PLAYER

/*
 * Keeps the dungeons read from the tables together with the player's progress in them. ReadAll
 * builds the objects by type, then lists the ids of normal and elite ones by area and those of
 * other types by type. Server reports pass through ResetDungeons, UpdatePassedDungeon and
 * SetProcessingDungeon in this order, because the next dungeon is worked out from the passed ones.
 * Look-ups and ProcessingInfo hand out the same shared objects, so a change made through one is
 * seen through the others.
 */
#include "features/dungeons/dungeon_store.h"

#include <algorithm>

#include "app/daily_resets.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "battle/local_server/server_entry.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "features/dungeons/dungeon_map.h"
#include "features/dungeons/kill_stages.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"

using namespace DEF_DUNGEON;

namespace PLAYER {

OrderedMap<int, DungeonsByID> TotalDungeonInfo;
OrderedMap<int, List<int>> DungeonList;
OrderedMap<int, Shared<DungeonInfo>> ProcessingInfo;
Callback<void()> ReflushBox, ReflushBoxEvent;
Callback<void(int mode)> ReflushBenefitRest;
Signal<int> ReflushTeamRest;
List<int> InviteBlackUIDList, FunBlackUIDList;
OrderedMap<int, Row> PVEDataDic;

static List<Shared<DungeonMap>> areas;
static OrderedMap<int, List<int>> passed;  // ids by type, in the order in which the server first reported them

// --- cells

std::string_view InLanguage(const Row& row, std::string_view column) {
  return row.Get(std::string(column) + ToUpper(CFG::Language));
}

// The entries of a list with their parts.
static std::vector<std::vector<std::string>> Entries(std::string_view cell, std::size_t leastParts) {
  std::vector<std::vector<std::string>> entries;
  // Entries that are too short are skipped silently: with leastParts 2, "1:10|2" gives just the
  // parts 1 and 10. An empty cell gives an empty list.
  for (auto& entry : Split(cell, "|", EmptyParts::Drop))
    if (auto parts = Split(entry, ":", EmptyParts::Drop); parts.size() >= leastParts) entries.push_back(parts);
  return entries;
}
List<SoloStage::MonsterInfo> GetMonsterList(std::string_view cell) {
  List<SoloStage::MonsterInfo> monsters;
  for (auto& parts : Entries(cell, 2)) monsters.push_back({ToInt(parts[0]) == 1, ToInt(parts[1])});
  return monsters;
}
List<VictoryCondition> GetVicitoryContitionList(std::string_view cell) {
  List<VictoryCondition> conditions;
  for (auto& parts : Entries(cell, 3)) {
    VictoryCondition condition{static_cast<VictoryConditionType>(ToInt(parts[0])), parts[1], ToFloat(parts[2])};
    // The fourth part is optional: "1:5:3:60" is limited to a time of 60, while "1:5:3" has no
    // limit and leaves Time at its default.
    condition.LimitTime = parts.size() > 3;
    if (condition.LimitTime) condition.Time = ToFloat(parts[3]);
    conditions.push_back(condition);
  }
  return conditions;
}
List<StarCondition> GetStarConditionList(std::string_view cell) {
  List<StarCondition> conditions;
  // IndexInXML is the number of conditions kept so far, so the first gets 0.
  // UpdateStarConditionStatus uses it to find the condition's character in the server's text.
  for (auto& parts : Entries(cell, 3))
    conditions.push_back({.Type = static_cast<StarConditionType>(ToInt(parts[0])),
                          .Num = ToFloat(parts[1]),
                          .Icon = parts[2],
                          .IndexInXML = conditions.Count()});
  return conditions;
}
static List<std::string> RewardIDs(std::string_view cell) {
  List<std::string> ids;
  for (auto& parts : Entries(cell, 1)) ids.push_back(parts[0]);
  return ids;
}

// --- making them

void ReadStage(const Row& row, SoloStage& stage) {
  stage.SceneID = row.GetInt("Scene");
  stage.LevelReq = row.GetInt("RoleLv");
  stage.PowerCost = row.GetInt("PowerCost");
  stage.PreDungeonID = row.GetInt("PreStage");
  stage.NextDungeonID = row.GetInt("NextStage");
  stage.storeGroup = row.GetInt("storeGroup");
  stage.MonsterList = GetMonsterList(row.Get("MonsterID"));
  stage.VictoryCondition = GetVicitoryContitionList(row.Get("VictCond"));
  stage.StarCondition = GetStarConditionList(row.Get("ScoringRuleID"));
}

static Shared<DungeonInfo> ReadDungeon(const Row& row) {
  auto info = Make<DungeonInfo>();
  info->DungeonData = row;
  ReadStage(row, *info);
  info->ID = row.ID();
  info->DungeonType = row.GetInt("Type");
  info->MapID = row.GetInt("AreaID");
  info->IndexInMap = row.GetInt("StageOrder");
  info->IconName = row.Get("Icon");
  info->AtlasName = row.Get("Altas");
  info->LeastPCCnt = row.GetInt("LeastPcCount");
  info->TaskReq = row.GetInt("TaskReq");
  // Entries start out full and stay so until the server reports a number.
  info->MaxEnterCnt = info->RestEnterCnt = row.GetInt("EnterCount");
  info->Reward = RewardIDs(row.Get("Reward"));
  info->FirReward = RewardIDs(row.Get("FirstReward"));
  Row text = DataListManager::inst.GetData("DungeonText", info->ID);
  info->Name = InLanguage(text, "Name");
  info->Instruction = InLanguage(text, "Description");
  info->RoleDescription = InLanguage(text, "RuleDescription");
  return info;
}

static void ListInArea(const DungeonInfo& info) {
  constexpr int FirstOutside = 90000;  // from here on they are not on the maps
  if (info.ID >= FirstOutside) return;
  // New areas are appended as the table first mentions them, not sorted. Other code takes area
  // number minus 1 as the index, so the table has to mention area 1 first, then 2, and so on.
  auto area = std::ranges::find(areas, info.MapID, [](auto& map) { return map->Index; });
  if (area == areas.end()) area = areas.insert(area, Make<DungeonMap>(info.MapID));
  (info.DungeonType == Elite ? (*area)->EliteList : (*area)->NormalList).push_back(info.ID);
}

static void ReadAll() {
  TotalDungeonInfo.Clear();
  DungeonList.Clear();
  areas.clear();
  auto stages = DataListManager::inst.GetDataList("Stage");
  if (!stages) return;
  for (Row row : *stages) {
    auto info = ReadDungeon(row);
    // Stored before the check for a text, so that a dungeon without one can still be found by its
    // id although no list has it.
    TotalDungeonInfo[info->DungeonType].Set(info->ID, info);
    if (!DataListManager::inst.GetData("DungeonText", info->ID)) continue;  // one without a name is not offered
    if (info->DungeonType == Normal || info->DungeonType == Elite) ListInArea(*info);
    else DungeonList[info->DungeonType].push_back(info->ID);
  }
}

void InitPVEData() {
  PVEDataDic.Clear();
  auto monsters = DataListManager::inst.GetDataList("ZoneMonster");
  if (!monsters) return;
  // Monsters whose KillStage is zero or negative get no entry, and the stage serves as the key.
  for (Row row : *monsters)
    if (int stage = row.GetInt("KillStage"); stage > 0) PVEDataDic.Set(stage, row);
}

// --- look-ups

const DungeonsByID& DungeonsOf(int type) {
  // The shared empty map lets an unknown type be asked for without adding an entry to
  // TotalDungeonInfo, as operator[] would.
  static const DungeonsByID none;
  auto found = TotalDungeonInfo.Find(type);
  return found ? *found : none;
}
const List<Shared<DungeonMap>>& DungeonMapInfo() { return areas; }

template <class Fits>
static Shared<DungeonInfo> FindIn(int type, const Fits& fits) {
  auto& dungeons = DungeonsOf(type);
  for (auto& [id, info] : dungeons)
    if (fits(*info)) return info;
  return nullptr;
}
Shared<DungeonInfo> GetDungeonInfo(int id) {
  for (auto& [type, dungeons] : TotalDungeonInfo)
    if (auto info = dungeons.Find(id)) return *info;
  return nullptr;
}
static Shared<DungeonInfo> ByScene(int firstType, int lastType, int scene) {
  for (int type = firstType; type <= lastType; ++type)
    if (auto info = FindIn(type, [&](auto& d) { return d.SceneID == scene; })) return info;
  return nullptr;
}
// Searches each type whose number lies between these two, both included, so the order of the type
// constants matters here.
Shared<DungeonInfo> GetTeamDungeon(int scene) { return ByScene(TeamNormal_1, Tower, scene); }
bool IsWorldBossDungeon(int scene) { return bool(ByScene(TeamBoss, TeamBoss, scene)); }
bool IsTeamGuardDungeon(int scene) { return bool(ByScene(TeamGuard, TeamGuard, scene)); }
bool IsTowerDungeon(int scene) { return bool(ByScene(Tower, Tower, scene)); }
Shared<DungeonInfo> GetTeamDungeonByID(int dungeonID) {
  for (int type : {TeamNormal_1, TeamNormal_2, TeamNormal_3})
    if (auto info = DungeonsOf(type).Find(dungeonID)) return *info;
  return nullptr;
}
int GetDungeonBenefitMode(int dungeonID) {
  for (auto& [type, dungeons] : TotalDungeonInfo)
    if (dungeons.Contains(dungeonID)) return type;
  return -1;
}
bool GetDungeonMapIdx(int dungeonID, int& index) {
  // The caller's index is itself the loop counter, so it already holds the area on return. An
  // elite dungeon gives false as well, and just -1 tells that the id is in no area.
  for (index = 0; index < areas.Count(); ++index) {
    if (areas[index]->NormalList.Contains(dungeonID)) return true;
    if (areas[index]->EliteList.Contains(dungeonID)) return false;
  }
  index = -1;
  return false;
}
int GetPassedMapCnt(int mode) {
  // FindNext can leave a null entry for a type, hence the second test. Areas are numbered from 1,
  // so a next dungeon in area 3 means three areas, and no next dungeon means 0.
  auto next = ProcessingInfo.Find(mode);
  return next && *next ? (*next)->MapID : 0;
}
bool SingleDunRedDot() {
  return std::ranges::any_of(areas, [](auto& area) { return area->IsHaveEvent(Normal) || area->IsHaveEvent(Elite); });
}

// --- progress

void ResetDungeons() {
  // Forgets the passed ids of every type, whereas the loop below resets status, stars and entries
  // of normal and elite dungeons alone.
  passed.Clear();
  for (int type : {Normal, Elite})
    for (auto& [id, info] : DungeonsOf(type)) {
      info->DungeonStat = DungeonInfo::Lock;
      info->StarNum = 0;
      info->RestEnterCnt = info->MaxEnterCnt;
    }
}

void UpdatePassedDungeon(const PassedDungeon& news, std::string_view starState) {
  auto info = GetDungeonInfo(news.ID);
  if (!info) return;
  auto& known = passed[info->DungeonType];
  // Only the first report unlocks the dungeon. A later one keeps its status and its place in the
  // order, but still replaces the numbers below.
  if (!known.Contains(news.ID)) {
    known.push_back(news.ID);
    info->DungeonStat = DungeonInfo::UnLock;
  }
  info->StarNum = news.Stars;
  info->RestEnterCnt = news.RestEnterCnt;
  info->BuyRestTime = news.BuyRestTime;
  // A reported dungeon has been passed, so its first reward is no longer ahead.
  info->IsFirReward = false;
  UpdateStarConditionStatus(info->StarCondition, starState);
}

void UpdateStarConditionStatus(List<StarCondition>& conditions, std::string_view starState) {
  // Character 0 belongs to the victory, so condition 0 reads character 1. With "1101", conditions
  // 0 and 2 are passed and condition 1 is not. A condition beyond the end of the text keeps its
  // old mark, and so an empty text changes nothing.
  for (auto& condition : conditions)
    if (auto place = static_cast<std::size_t>(condition.IndexInXML) + 1; place < starState.size())
      condition.Passed = starState[place] == '1';
}

// A chain in the areas begins with the dungeon of order 1 in the first area, other chains with the
// first id listed for their type. Null when there is no such dungeon.
static Shared<DungeonInfo> GetBeginingDungeon(int mode) {
  if (mode != Normal && mode != Elite) {
    auto list = DungeonList.Find(mode);
    return list && !list->empty() ? DungeonsOf(mode).At(list->front()) : nullptr;
  }
  if (areas.empty()) return nullptr;
  for (int id : areas[0]->List(mode))
    if (auto& info = DungeonsOf(mode).At(id); info->IndexInMap == 1) return info;
  return nullptr;
}

// The first passed dungeon whose successor isn't passed, or the last of a finished chain; null when none is passed.
static Shared<DungeonInfo> LastPassed(int mode) {
  constexpr int LastOfChain = 90000;
  auto& ids = passed[mode];
  // If 1, 2 and 3 are passed and lead to 2, 3 and 4, the result is 3, because 4 is not among the
  // passed. The end of a chain is found the same way, as its negative successor is no passed id.
  for (int id : ids)
    if (auto& info = DungeonsOf(mode).At(id); id <= LastOfChain && !ids.Contains(info->NextDungeonID)) return info;
  return nullptr;
}

static void FindNext(int mode) {
  // A reference into the map, so the assignments below store the result, and the type gets an
  // entry even when nothing is found.
  auto& next = ProcessingInfo[mode];
  auto last = LastPassed(mode);
  // A negative successor marks the end of the chain. Then the last dungeon itself stays the one to
  // play, as unlocked instead of processing. If nothing is passed or the successor isn't among the
  // dungeons of this type, the beginning is taken.
  const bool chainDone = last && last->NextDungeonID < 0;
  if (chainDone) next = last;
  else if (auto follower = last ? DungeonsOf(mode).Find(last->NextDungeonID) : nullptr) next = *follower;
  else next = GetBeginingDungeon(mode);
  if (!next) return;
  next->DungeonStat = chainDone ? DungeonInfo::UnLock : DungeonInfo::Processing;
  if (mode != Normal && mode != Elite) return;
  // Passes each count of opened boxes back unchanged to judge the locks anew, since new stars may
  // have earned a box. A next dungeon in area 3 covers indexes 0 to 2, and the minimum keeps the
  // loop within the list.
  for (int area = 0; area < std::min(next->MapID, areas.Count()); ++area)
    UpdateDungeonBoxStatus(area, mode,
                           mode == Elite ? areas[area]->EliteOpenedBoxCnt : areas[area]->NormalOpenedBoxCnt);
}
void SetProcessingDungeon() {
  for (auto& [type, dungeons] : TotalDungeonInfo)
    if (type != Family) FindNext(type);  // those depend on the whole family
  RedEventManager::Raise(RedEvent::DungeonUpdate);
}

void UpdateDungeonBoxStatus(int area, int mode, int opened) {
  // An area outside the list is ignored, such as the -1 that comes of a server area 0.
  if (area < 0 || area >= areas.Count()) return;
  DungeonMap& map = *areas[area];
  (mode == Elite ? map.EliteOpenedBoxCnt : map.NormalOpenedBoxCnt) = opened;
  const int stars = map.GetPassedStar(mode);
  int i = 0;
  // Boxes are opened in order, so the first ones up to the count are open whatever the stars say,
  // and the others depend on the stars. With 1 opened, 12 stars and boxes at 5, 10 and 15, they
  // become OPEN, UNOPEN and LOCK.
  for (auto& box : map.BoxInfo(mode)) {
    const bool earned = box.UnLockStarNum > 0 && stars >= box.UnLockStarNum;  // an area may have fewer boxes
    box.Status = i++ < opened ? RewardBoxStatus::OPEN : earned ? RewardBoxStatus::UNOPEN : RewardBoxStatus::LOCK;
  }
}

}  // namespace PLAYER

// --- moments

void TablesReady::DungeonMap() { PLAYER::ReadAll(); }
void WorldLeft::Dungeons() {
  using namespace PLAYER;
  local_server::ServerEntry::inst().Release();
  SetDungeonEnd();
  IsInDungeon = IsFromForFun = false;
  CurDungeonInfo = nullptr;
  // ReadAll makes new objects, so references to the old ones and the passed ids are dropped first.
  // Progress is then empty until the server reports it again.
  ProcessingInfo.Clear();
  passed.Clear();
  ReadAll();
}
void CharacterEnd::BlackList() {
  PLAYER::InviteBlackUIDList.clear();
  PLAYER::FunBlackUIDList.clear();
}

void DailyReset::EliteDungeonPurchases() {
  // Purchases are refilled from the player's VIP row, while entries have their own reset below
  // that uses each dungeon's maximum.
  for (auto& [id, info] : PLAYER::TotalEliteDungeonInfo())
    info->BuyRestTime = Actor_Info::VIPData().GetInt("OutstandingBuyFreq");
}
void DailyReset::EliteDungeonEntries() {
  for (auto& [id, info] : PLAYER::TotalEliteDungeonInfo()) info->RestEnterCnt = info->MaxEnterCnt;
}

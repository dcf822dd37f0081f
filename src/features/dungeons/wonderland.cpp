// The wonderland's maps and stages, and how far the player has come there.
#include "features/dungeons/wonderland.h"

#include <algorithm>

#include "app/daily_resets.h"
#include "app/steps.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/panel_wonder_land_pray.h"
#include "player/limit_id.h"
#include "player/verification.h"

Row WLDungeonInfo::Boss() const {
  // The first monster of the list stands for the boss, and an empty list asks for row 0.
  return DataListManager::inst.GetData("Monster", MonsterList.empty() ? 0 : MonsterList.front().ID);
}
std::string WLDungeonInfo::RuleDescription() const {
  return DataListManager::inst.GetData("WonderLandText", WLDungeonData.GetInt("Name")).GetString("RuleDescriptionCHS");
}

WonderLandMap::WonderLandMap(int id) : ID(id) {
  auto& tables = DataListManager::inst;
  Row row = tables.GetData("WonderLandMap", id);
  Title = PLAYER::InLanguage(row, "StageName");
  BG = row.Get("MapBG");
  MaxStarCnt = row.GetInt("MaxStar");
  std::size_t boxes = 0;
  if (auto stars = tables.GetDataList("UnrealStarReward"))
    for (Row box : *stars) {
      // Boxes take their places in the order of the table, and rows beyond the size of BoxInfo are
      // skipped. The server's string of opened boxes is matched by these places, so the order
      // matters.
      if (box.GetInt("AreaID") != ID || boxes == BoxInfo.size()) continue;
      RewardBoxInfo& info = BoxInfo[boxes++];
      info.UnLockStarNum = box.GetInt("StarsNum");
      info.AreaID = ID;
      info.Degree = box.GetInt("Degree");
      RewardBoxInfo::GetRewardList(info, box.Get("Reward_Preview"));
    }
  if (auto prayers = tables.GetDataList("UnrealPrayReward"))
    for (Row prayer : *prayers) {
      if (prayer.GetInt("AreaID") != ID) continue;
      auto reward = Make<PrayReward>();
      reward->Degree = prayer.GetInt("Degree");
      reward->Multiple = prayer.GetInt("Multiple");
      // Entries that ParseReward can't read are left out. The list is keyed by type, so a prayer
      // holds at most one reward of each type.
      for (auto& entry : Split(prayer.Get("Reward"), "|", EmptyParts::Drop))
        if (auto one = PLAYER::ParseReward(entry)) reward->RewardList.Set(one->Type, one);
      PrayRewardInfo.Set(reward->Degree, reward);
    }
}
int WonderLandMap::StarCnt() const {
  int stars = 0;
  // Each id in DungeonList must be in TotalWLInfo. ReadWonderLand keeps to this by adding a stage
  // to both in the same step.
  for (int id : DungeonList) stars += PLAYER::TotalWLInfo.At(id)->StarNum;
  return stars;
}

namespace PLAYER {

OrderedMap<int, Shared<WLDungeonInfo>> TotalWLInfo;
List<Shared<WonderLandMap>> WLMap;
Shared<WLDungeonInfo> ProcessingWLInfo, CurWLDungeonInfo;
// −1 stands until the server's state or, for the entries, the daily reset brings a number.
int WondLandRestTime = -1;
int PrayCnt = -1, RedeemCnt = -1;
List<bool> PrayMonsterSlot;

static Shared<WLDungeonInfo> ReadStage(const Row& row) {
  // Only table data is filled in here. The stage stays locked until a message from the server
  // tells of the player's progress.
  auto info = Make<WLDungeonInfo>();
  info->WLDungeonData = row;
  ReadStage(row, *info);
  info->ID = row.ID();
  info->StageID = row.GetInt("AreaID");
  info->IndexInStage = row.GetInt("IndexInStage");
  info->Name = InLanguage(DataListManager::inst.GetData("WonderLandText", row.GetInt("Name")), "Name");
  info->NormalReward = Split(row.Get("GeneralReward"), "|", EmptyParts::Drop);
  info->FirReward = Split(row.Get("FirstReward"), "|", EmptyParts::Drop);
  return info;
}

static void ReadWonderLand() {
  // Both lists are emptied before the table is asked for, so a missing table leaves no old stages
  // behind.
  TotalWLInfo.Clear();
  WLMap.clear();
  auto stages = DataListManager::inst.GetDataList("Wonderland");
  if (!stages) return;
  for (Row row : *stages) {
    auto info = ReadStage(row);
    TotalWLInfo.Set(info->ID, info);
    auto map = std::ranges::find(WLMap, info->StageID, [](auto& m) { return m->ID; });
    // A map is made when its first stage turns up, so WLMap follows the order of the stages: areas
    // 1, 1, 2 give maps 1 and 2. OnWonderLandState takes map n from place n − 1, so areas have to
    // appear in ascending order, without gaps.
    if (map == WLMap.end()) map = WLMap.insert(map, Make<WonderLandMap>(info->StageID));
    (*map)->DungeonList.push_back(info->ID);
  }
}

bool IsWanderLandOpen() { return Verification::Verify(LIMIT::WonderLand); }
int ReachedWLMap() { return ProcessingWLInfo ? ProcessingWLInfo->StageID : 1; }

void UpdatePassedWonderLandInfo(int id, int starNum, std::string_view starState) {
  constexpr int LastThatNeedsStars = 500;
  // The id has to exist, which OnWonderLandState checks before it calls this.
  auto& info = TotalWLInfo.At(id);
  info->StarNum = starNum;
  // Stage 500 without a star stays locked, while stage 501 counts as done with none.
  info->LockStatus = id > LastThatNeedsStars || starNum >= 1 ? SoloStage::UnLock : SoloStage::Lock;
  info->IsFirReward = false;
  UpdateStarConditionStatus(info->StarCondition, starState);
}

void UpdateProcessingWonderLandInfo() {
  for (auto& [id, info] : TotalWLInfo) {
    if (info->LockStatus != SoloStage::UnLock) continue;
    auto next = TotalWLInfo.Find(info->NextDungeonID);
    // A locked stage right after a finished one becomes the next to play: with 1 and 2 done, that
    // is 3. It is then Processing and not UnLock, so the loop doesn't go on to open stage 4.
    if (!next || (*next)->LockStatus != SoloStage::Lock) continue;
    (*next)->LockStatus = SoloStage::Processing;
    ProcessingWLInfo = *next;
  }
  // Without such a stage, either nothing is done and the first one is next, or the whole chain is
  // done and the last one stands in with its status unchanged. An older ProcessingWLInfo would end
  // the method here, so callers set it to null beforehand.
  if (ProcessingWLInfo || TotalWLInfo.Empty()) return;
  auto& first = TotalWLInfo.EntryAt(0).value;
  const bool allDone = first->LockStatus == SoloStage::UnLock;
  ProcessingWLInfo = allDone ? TotalWLInfo.EntryAt(TotalWLInfo.Count() - 1).value : first;
  if (!allDone) first->LockStatus = SoloStage::Processing;
}

// --- prayers

int GetPrayMapID() {
  const int map = ReachedWLMap();
  // From map 2 on, ProcessingWLInfo can't be null, because ReachedWLMap gives 1 without it.
  if (map < 2) return -1;
  auto info = ProcessingWLInfo;
  // Walks back along the chain to the first stage of another map: from any stage of map 3 this
  // reaches map 2. The number of steps is limited by the number of stages, so a chain that runs in
  // a circle can't hang the game.
  for (int steps = TotalWLInfo.Count(); info->StageID == map && steps > 0; --steps)
    info = TotalWLInfo.At(info->PreDungeonID);
  return info->StageID;
}
// The number of slots stays as it was, and an empty list stays empty.
void ResetPrayMonsterSlot() { PrayMonsterSlot.assign(PrayMonsterSlot.size(), false); }

}  // namespace PLAYER

void TablesReady::WonderLandMap() { PLAYER::ReadWonderLand(); }
void WorldLeft::WonderLand() {
  // The pointers go first, as the tables are read into new objects and the old stages carry the
  // stars and locks of the character who left.
  PLAYER::ProcessingWLInfo = PLAYER::CurWLDungeonInfo = nullptr;
  PLAYER::ReadWonderLand();
  Panel_WonderLandPray::ResetPray();
}
void DailyReset::WonderlandEntries(int entries) { PLAYER::WondLandRestTime = entries; }

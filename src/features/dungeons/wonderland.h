#pragma once
#include <string>
#include <string_view>

#include "base/list.h"
#include "base/ordered_map.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/dungeon_map.h"
#include "player/reward_info.h"

// One stage of the wonderland. They form a single chain over all of its maps.
class WLDungeonInfo : public SoloStage {
 public:
  Row WLDungeonData;  // of the table "Wonderland"
  int StageID = 0;    // its map, from 1
  int IndexInStage = 0;
  Stat LockStatus = Lock;
  base::List<std::string> FirReward, NormalReward;  // of the first victory, and of later ones
  Row Boss() const;                                 // of the table "Monster"
  std::string RuleDescription() const;
  void Reset() {
    LockStatus = Lock;
    StarNum = 0;
  }
};

// What praying on a map gives: so many times what is on the list.
struct PrayReward : base::Tracked {
  int Degree = -1, Multiple = 1;
  base::OrderedMap<PLAYER::RewardInfo::RewardType, base::Shared<PLAYER::RewardInfo>> RewardList;
};

class WonderLandMap : public base::Tracked {
 public:
  explicit WonderLandMap(int id);
  int ID;  // from 1
  std::string Title, BG;
  base::List<int> DungeonList;  // ids
  int MaxStarCnt = 0;
  DungeonMap::Boxes BoxInfo;
  base::OrderedMap<int, base::Shared<PrayReward>> PrayRewardInfo;  // by degree
  int StarCnt() const;                                             // earned in its stages
};

namespace PLAYER {

extern base::OrderedMap<int, base::Shared<WLDungeonInfo>> TotalWLInfo;  // by id
extern base::List<base::Shared<WonderLandMap>> WLMap;                   // in order
extern base::Shared<WLDungeonInfo> ProcessingWLInfo;                    // the next one to play, or null
extern base::Shared<WLDungeonInfo> CurWLDungeonInfo;                    // the one that the player is in
int ReachedWLMap();                                                     // from 1
extern int WondLandRestTime;                                            // entries left today
bool IsWanderLandOpen();

void UpdatePassedWonderLandInfo(int id, int starNum, std::string_view starState);
void UpdateProcessingWonderLandInfo();

// --- prayers, on the last map that is done
extern int PrayCnt, RedeemCnt;            // left, and how often a missed slot was redeemed
extern base::List<bool> PrayMonsterSlot;  // by slot: whether it was missed
int GetPrayMapID();                       // from 1, or -1
void ResetPrayMonsterSlot();              // none is missed

}  // namespace PLAYER

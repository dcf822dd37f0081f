#pragma once
#include <array>
#include <string>
#include <string_view>

#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "features/dungeons/dungeon_info.h"

enum class RewardBoxStatus { LOCK, OPEN, UNOPEN };  // too few stars, taken, to be taken

// A chest for so many stars.
struct RewardBoxInfo {
  base::OrderedMap<int, int> Reward;  // id → count
  int UnLockStarNum = 0;
  int AreaID = 0;
  int Degree = 0;  // the number by which the server knows a box of the wonderland
  RewardBoxStatus Status = RewardBoxStatus::LOCK;
  static void GetRewardList(RewardBoxInfo& info, std::string_view str);
  std::string Contents() const;  // one line for each reward
  static std::string NameOf(int id);
};

// An area: its ordinary and its elite stages, and the boxes for their stars. Modes are the types of DEF_DUNGEON.
class DungeonMap : public base::Tracked {
 public:
  static constexpr int MaxBoxCnt = 3;
  using Boxes = std::array<RewardBoxInfo, MaxBoxCnt>;

  explicit DungeonMap(int index);
  int Index;  // from 1
  std::string Title, BG, EliteBG;
  int UnlockLevel = 0;
  base::List<int> NormalList, EliteList;  // ids of its stages
  int NormalCnt = 0, EliteCnt = 0;        // stars that they can give
  Boxes NormalBoxInfo, EliteBoxInfo;
  int NormalOpenedBoxCnt = 0, EliteOpenedBoxCnt = 0;

  const base::List<int>& List(int mode) const { return IsElite(mode) ? EliteList : NormalList; }
  Boxes& BoxInfo(int mode) { return IsElite(mode) ? EliteBoxInfo : NormalBoxInfo; }
  const Boxes& BoxInfo(int mode) const { return IsElite(mode) ? EliteBoxInfo : NormalBoxInfo; }
  bool IsHaveEvent(int mode) const;  // a box can be opened
  int GetTotalStar(int mode) const { return IsElite(mode) ? EliteCnt : NormalCnt; }
  int GetPassedStar(int mode) const;

 private:
  static bool IsElite(int mode) { return mode == DEF_DUNGEON::Elite; }
  void InitBoxReward();
};

#pragma once
#include <string>
#include <vector>

#include "base/list.h"
#include "config/data_list.h"

// Rewards as tables and messages name them, and as screens show them: an id, and how many.
namespace PLAYER {

struct RewardInfo : base::Tracked {
  // Up to CAMP_COIN the ids of currencies.
  enum class RewardType {
    NONE = 0,
    EXP,
    PHYSICAL,
    GOLD,
    DIAMOND,
    PRESTIGE,
    VIRTUE,
    WISDOM,
    FASHION = 14,
    WONDERLAND_COIN = 36,
    JJC_COIN,
    CAMP_COIN,
    ITEM,
    EQUIP,
    PET,
  };
  RewardType Type = RewardType::NONE;
  std::string ID;
  std::string Num;
  std::string AtlasName, Icon;
  Row DataInfo;  // of an item in "Card", of a pet in "Pet"
  bool isPiece = false;

  // For things that may drop.
  int DropType = 0;
  int MinNum = 0, MaxNum = 0;
  float Ratio = 0;
};

// Null for an unknown id. "JOB" in an id stands for the two digits of the player's job.
base::Shared<RewardInfo> ParseReward(std::string_view ID, int num);
std::string ParseCardIDByJob(std::string_view id);
base::List<std::string> GetRewardList(const Row& row, std::string_view keyWord);  // the rewards in a cell
bool IsItem(int id);                                                              // not a currency

}  // namespace PLAYER

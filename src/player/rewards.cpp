/*
 * Turns the reward ids of tables and messages into RewardInfo. GetRewardList cuts a cell into ids;
 * ParseReward fills in the player's job and then tries the id as a currency, as an item and as a
 * pet, in that order.
 */
#include "player/reward_info.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/item_kinds.h"
#include "config/rows.h"
#include "player/own_job.h"
#include "player/player.h"

namespace PLAYER {

constexpr int firstItem = 30000;
bool IsItem(int id) { return id >= firstItem; }

std::string ParseCardIDByJob(std::string_view id) {
  if (id.find("JOB") == id.npos) return std::string(id);
  // Two digits keep the id's length the same for every job below 100: with a JobItemId of 3,
  // "31JOB5" becomes "31035".
  return Replace(id, "JOB", Format("{0:D2}", OwnJob().GetInt("JobItemId")));
}

List<std::string> GetRewardList(const Row& row, std::string_view keyWord) {
  return List<std::string>(Split(row.Get(keyWord), "|", EmptyParts::Drop));
}

static bool IsShownCoin(int id) {
  using enum RewardInfo::RewardType;
  // ITEM, EQUIP and PET are left out because they are kinds, not ids: 39 to 41 are no coins.
  for (auto type :
       {EXP, PHYSICAL, GOLD, DIAMOND, PRESTIGE, VIRTUE, WISDOM, FASHION, WONDERLAND_COIN, JJC_COIN, CAMP_COIN})
    if (id == static_cast<int>(type)) return true;
  return false;
}

Shared<RewardInfo> ParseReward(std::string_view ID, int num) {
  auto reward = Make<RewardInfo>();
  reward->Num = std::to_string(num);
  reward->ID = ParseCardIDByJob(ID);
  const int id = StrictInt(reward->ID);
  auto& tables = DataListManager::inst;
  if (IsShownCoin(id)) {
    reward->Type = static_cast<RewardInfo::RewardType>(id);
    Row coin = tables.GetData("Currencies", id);
    reward->AtlasName = coin.GetString("atlas");
    reward->Icon = coin.GetString("icon");
    return reward;
  }
  // Ids below firstItem that aren't in the list of coins, such as 20, end here.
  if (!IsItem(id)) return nullptr;
  // An id found in both tables counts as an item.
  if (Row item = ItemRow(id)) {
    reward->Type = RewardInfo::RewardType::ITEM;
    reward->DataInfo = item;
    reward->Icon = item.GetString("icon");
    reward->isPiece =
        item.GetInt("Type") == Share::Consumable && item.GetInt("ItemType") == Share::ConsumableKind::Piece;
  } else if (Row pet = tables.GetData("Pet", id)) {
    reward->Type = RewardInfo::RewardType::PET;
    reward->DataInfo = pet;
    reward->Icon = pet.GetString("IconName");
    reward->isPiece = pet.GetInt("SubType") == Share::PetKind::Piece;
  } else {
    return nullptr;
  }
  // Coins have returned by now: they leave DataInfo empty and name their atlas in another column.
  reward->AtlasName = reward->DataInfo.GetString("AtlasName");
  return reward;
}

}  // namespace PLAYER

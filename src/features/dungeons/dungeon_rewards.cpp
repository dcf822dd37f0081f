/*
 * Turns the text of a reward into a RewardInfo and counts how many of an item the player holds.
 * ParseReward decides by the id: text with "JOB" is equipment, a number that IsItem rejects is a
 * currency, and the rest is looked up in the item and pet tables, which also supply the icon.
 * GetItemNum is independent of this and adds up bags and monster cards.
 */
#include "features/dungeons/dungeon_rewards.h"

#include <stdexcept>

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/item_kinds.h"
#include "config/rows.h"
#include "features/dungeons/item_count.h"
#include "features/monster_cards/monster_card_control.h"
#include "player/card_info.h"
#include "player/inventory.h"

namespace PLAYER {

using Type = RewardInfo::RewardType;

// The id is cast directly, so the values of RewardType must equal the currency ids. Another id,
// such as 8, gives NONE.
static Type CurrencyType(int id) {
  const bool known = (id >= 1 && id <= 7) || id == 14 || (id >= 36 && id <= 38);
  return known ? static_cast<Type>(id) : Type::NONE;
}

// False when no table knows it.
static bool FindRow(RewardInfo& reward, int id) {
  auto& tables = DataListManager::inst;
  if (Row item = ItemRow(id)) {
    reward.Type = Type::ITEM;
    reward.DataInfo = item;
    reward.Icon = item.Get("icon");
    reward.isPiece =
        item.GetInt("Type") == Share::Consumable && item.GetInt("ItemType") == Share::ConsumableKind::Piece;
  } else {
    Row pet = tables.GetData("Pet", id);
    if (!pet) pet = tables.GetData("PetMounts", id);
    if (!pet) return false;
    reward.Type = Type::PET;
    reward.DataInfo = pet;
    reward.Icon = pet.Get("IconName");
    reward.isPiece = pet.GetInt("SubType") == Share::PetKind::Piece;
  }
  reward.AtlasName = reward.DataInfo.Get("AtlasName");
  return true;
}

Shared<RewardInfo> ParseReward(std::string_view drop) {
  // Empty parts are dropped before counting, so "5::1:1:100" has four parts and throws.
  auto parts = Split(drop, ":", EmptyParts::Drop);
  if (parts.size() < 5) throw std::invalid_argument("no reward: " + std::string(drop));
  auto reward = Make<RewardInfo>();
  reward->ID = parts[0];
  reward->DropType = ToInt(parts[1]);
  reward->MinNum = ToInt(parts[2]);
  reward->MaxNum = ToInt(parts[3]);
  reward->Ratio = static_cast<float>(ToInt(parts[4]));
  if (reward->ID.find("JOB") != std::string::npos) {
    reward->Type = Type::EQUIP;
  } else if (int id = StrictInt(reward->ID); !IsItem(id)) {
    reward->Type = CurrencyType(id);
  } else if (!FindRow(*reward, id)) {
    return nullptr;
  }
  // The number shown is the middle rounded down: 1 and 4 give 2. The sum is made in 64 bits so
  // that it can't overflow.
  if (reward->Type != Type::PET)  // of pets, screens show just one
    reward->Num = ToText(static_cast<int>((std::int64_t{reward->MinNum} + reward->MaxNum) >> 1));
  return reward;
}

int GetItemNum(int itemID) {
  int count = MonsterCardControl::GetTotalCnt(itemID);
  for (auto* bag : {&inven, &invenInvisible})
    for (auto& [uid, card] : *bag)
      if (card->Info.ID() == itemID) count += card->pileNum;
  return count;
}

}  // namespace PLAYER

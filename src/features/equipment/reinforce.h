#pragma once
#include <array>

#include "player/inventory.h"

// Reinforcing a piece takes six materials, which are put in one by one.
namespace PLAYER {

struct EquipReInforceStatus {
  std::array<bool, 6> Active{}, EffActive{}, EffFireActive{};
};
extern base::OrderedMap<std::uint64_t, EquipReInforceStatus> ReInforceInven;  // by the item's uid

bool CheckCardEvent(int type_id);                 // the next step can be done now
bool CheckCardEvent();                            // for a worn piece
bool CheckCardSlotActive(int type_id, int slot);  // that material is still missing

// Whether so many of an item can be had, from the bag or by combining. `total` becomes the gold that this takes, added
// to `cost`.
bool CheckItemCombin(int& total, int itemTypeId, int cost = 0, int need = 1, int depth = 4);

}  // namespace PLAYER

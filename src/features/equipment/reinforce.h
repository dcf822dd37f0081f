#pragma once
#include <array>
#include <map>

#include "config/data_list.h"
#include "player/inventory.h"

// Reinforcing a piece takes six materials, which are put in one by one.
namespace PLAYER {

inline constexpr int kReinforceSlots = 6;

struct EquipReInforceStatus {
  std::array<bool, kReinforceSlots> Active{}, EffActive{}, EffFireActive{};
};
extern base::OrderedMap<std::uint64_t, EquipReInforceStatus> ReInforceInven;  // by the item's uid

// One of the six materials of a piece, as its row of "CardReinforce" names it.
struct ReinforceSlot {
  enum class STATUS { NOTGOT, ACTIVENOLEVEL, ACTIVE, REINFORCENOLEVEL, REINFORCE, GOT };  // ACTIVE: can be put in
  ReinforceSlot() = default;
  ReinforceSlot(const CardInfo& piece, int number);

  std::uint64_t uid = 0;  // of the piece
  int number = 0;         // 1 to 6
  Row phase, material, attribute;
  int level = 0, amount = 0;

  bool IsActive() const;
  bool LevelReached() const;
  STATUS Status() const;
};
void AddReinforceBonuses(const CardInfo& piece, std::map<int, int>& byAttribute);  // of the materials that are in

bool CheckCardEvent(int type_id);                 // the next step can be done now
bool CheckCardSlotActive(int type_id, int slot);  // the material is still missing

// Whether so many of an item can be had, from the bag or by combining. `total` becomes the gold that this takes, added
// to `cost`.
bool CheckItemCombin(int& total, int itemTypeId, int cost = 0, int need = 1, int depth = 4);

// --- nothing in the game calls this
bool CheckCardEvent();  // for a worn piece

}  // namespace PLAYER

/*
 * Looks up the table row of one cost entry when it is built, names the entry from that row, and
 * compares the player's gold and held items with a price.
 */
#include "features/pets/pet_material.h"

#include "config/data_list_manager.h"
#include "config/text.h"
#include "player/currencies.h"
#include "player/inventory.h"

PetMaterial::PetMaterial(int id, int count, bool isPet)
    : Id(id), Count(count), isPet(isPet), data(DataListManager::inst.GetData(isPet ? "Pet" : "Card", id)) {}

std::string PetMaterial::Name() const {
  // Gold has no row, so it takes the Coin3 label.
  return data ? data.GetString(isPet ? "PetName" : "ItemName") : TEXT::LABEL("Coin3");
}

bool PetCost::HasGold() const { return PLAYER::HeldCoin(CurrenciesType::GOLD) >= gold.Count; }
// GetCardByID must find the item first, so even a price of 0 fails without it.
bool PetCost::HasItem() const { return PLAYER::GetCardByID(item.Id) && PLAYER::HeldCount(item.Id) >= item.Count; }

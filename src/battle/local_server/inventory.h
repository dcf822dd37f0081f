#pragma once
#include "battle/local_server/items.h"

namespace local_server {

class Pet;

// A bonus for the whole equipment: the tier that is reached, 0 for none.
struct SetBonus {
  int Tier = 0;
  NatureList Natures;
};

// What the player brings into the battle. Everything is walked in the order in which it came.
class Inventory {
 public:
  // Items, and which of them is worn in which slot.
  OrderedMap<std::uint64_t, Shared<Items>> ItemList;
  OrderedMap<int, std::uint64_t> EquipList;
  void Clear() { ItemList.Clear(); }
  void AddItem(std::uint64_t uid, Shared<Items> item);
  Shared<Items> GetItem(std::uint64_t uid) const;

  // Pets and mounts.
  OrderedMap<std::uint64_t, Ptr<Pet>> PetList;
  OrderedMap<int, std::uint64_t> EquipPetList;  // slot → uid
  OrderedMap<int, PKS_ZC_MOUNT_PET> MountsList;
  Ptr<Pet> CurrentMounts;

  // What counts for the player as a whole.
  SetBonus StarExt, JewelExt;
  NatureMap ToTemNatures;
  void SetTotemNature(int totemId, int charges);

  // --- nothing in the game calls these
  void ItemIntoInventory(const Shared<Items>& item);
  Shared<Items> GetItemEquip(int equipIndex) const;
  List<Shared<Items>> GetItemListByTypeID(int typeId) const;  // those that aren't worn
  void RemovePet(const Pet& pet);
  int ItemCount() const;  // without what is worn, and without clothes
  void RemoveItem(const Shared<Items>& item);
  void EquipItem(const Shared<Items>& item, int equipIndex);
  void BindItemEquipAll();  // the slots anew, by what the items say
  Shared<Items> GetItemByIndex(int index) const;
  int GetItemCount(int cardId, bool skipEquipped) const;
  List<std::uint64_t> GetItemsUidArray(int count, int cardId) const;  // `count` that aren't worn, or none at all
  Shared<Items> GetItemByTypeId(int typeId) const;
  void ForeachEquippedItem(const auto& visit) const {  // of the equipment
    for (auto& [slot, uid] : EquipList)
      if (auto item = GetItem(uid); item && item->Type == ItemsType::EQUIPMENT) visit(*item);
  }
  // Moves a totem to another number of charges; answers what that changes.
  NatureMap GetUpdateTotemNature(int totemId, int oldCharges, int newCharges);
};

}  // namespace local_server

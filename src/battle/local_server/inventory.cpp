/*
 * Keeps the player's items under their uid and, beside them, a map from slot to the uid worn
 * there. The same fact also stands in the item as Msg.equip_index, so the methods that put on,
 * take off or remove an item touch both sides. Lookups by slot go through the uid back to
 * ItemList, and lookups by type walk that list in its order. Totem bonuses are a separate running
 * sum that is only ever added to, with a negative difference when a totem loses value.
 */
#include "battle/local_server/inventory.h"

#include "base/format.h"
#include "base/log.h"
#include "battle/local_server/camp_library.h"
#include "battle/local_server/pet.h"

namespace local_server {

void Inventory::AddItem(std::uint64_t uid, Shared<Items> item) {
  // The slot is read before the next line moves the item away. It stores the message's uid, so
  // GetItemEquip finds the item only if it is listed under that same uid.
  if (item->Msg.equip_index >= 0) EquipList.Set(item->Msg.equip_index, item->Msg.uid);
  ItemList.Set(uid, std::move(item));
}

int Inventory::ItemCount() const {
  int count = 0;
  // Adds 1 for an entry that passes both tests, whatever its pile holds: a worn sword, an unworn
  // coat of type FASHION and two potions give 2.
  for (auto& [uid, item] : ItemList) count += item->Type != ItemsType::FASHION && item->Msg.equip_index < 0;
  return count;
}

void Inventory::RemoveItem(const Shared<Items>& item) {
  // The uid is copied because the reference may be to the very entry that is removed below.
  const std::uint64_t uid = item->Msg.uid;
  if (item->Type == ItemsType::FASHION || item->Msg.equip_index >= 0) EquipList.Remove(item->Msg.equip_index);
  ItemList.Remove(uid);
}

void Inventory::EquipItem(const Shared<Items>& item, int equipIndex) {
  item->Equip(equipIndex);
  EquipList.Set(equipIndex, item->Msg.uid);
}

void Inventory::ItemIntoInventory(const Shared<Items>& item) {
  // The slot has to be freed first, as IntoInventory overwrites the index that names it with -1.
  EquipList.Remove(item->Msg.equip_index);
  item->IntoInventory();
}

void Inventory::BindItemEquipAll() {
  for (auto& [uid, item] : ItemList)
    if (item->Msg.equip_index >= 0) EquipList.Set(item->Msg.equip_index, item->Msg.uid);
}

Shared<Items> Inventory::GetItem(std::uint64_t uid) const {
  auto found = ItemList.Find(uid);
  return found ? *found : nullptr;
}

Shared<Items> Inventory::GetItemByIndex(int index) const {
  return index < 0 || index >= ItemList.Count() ? nullptr : ItemList.EntryAt(index).value;
}

Shared<Items> Inventory::GetItemEquip(int equipIndex) const {
  // Null comes back for an empty slot and also for a slot whose uid has no item in ItemList.
  auto uid = EquipList.Find(equipIndex);
  return uid ? GetItem(*uid) : nullptr;
}

int Inventory::GetItemCount(int cardId, bool skipEquipped) const {
  int count = 0;
  for (auto& [uid, item] : ItemList) count += item->Data.ID() == cardId && !(skipEquipped && item->IsEquipped());
  return count;
}

List<std::uint64_t> Inventory::GetItemsUidArray(int count, int cardId) const {
  List<std::uint64_t> found;
  for (auto& [uid, item] : ItemList)
    if (found.Count() < count && item->Data.ID() == cardId && !item->IsEquipped()) found.push_back(uid);
  // With count 3 and only two matches the answer is empty, so a caller never gets a part of what
  // it asked for.
  return found.Count() == count ? found : List<std::uint64_t>();
}

List<Shared<Items>> Inventory::GetItemListByTypeID(int typeId) const {
  List<Shared<Items>> found;
  for (auto& [uid, item] : ItemList)
    if (item->Msg.type_id == typeId && item->Msg.equip_index < 0) found.push_back(item);
  return found;
}

Shared<Items> Inventory::GetItemByTypeId(int typeId) const {
  auto found = GetItemListByTypeID(typeId);
  return found.empty() ? nullptr : found.front();
}

void Inventory::RemovePet(const Pet& pet) {
  if (pet.PetInfo.EquipIndex >= 0) EquipPetList.Remove(pet.PetInfo.EquipIndex);
  // Copied so that nothing is read from the pet once its entry is gone.
  const std::uint64_t uid = pet.PetInfo.Uid;
  PetList.Remove(uid);
}

void Inventory::SetTotemNature(int totemId, int charges) {
  auto totem = CampLibrary::GetTotem(totemId, charges);
  if (!totem) return;
  // Adds on top of what is there, so a second call for the same totem counts it twice; a change of
  // charges goes through GetUpdateTotemNature.
  for (auto& [key, value] : totem->Natures) ToTemNatures[key] += value;
}

NatureMap Inventory::GetUpdateTotemNature(int totemId, int oldCharges, int newCharges) {
  NatureMap change;
  auto before = CampLibrary::GetTotem(totemId, oldCharges), after = CampLibrary::GetTotem(totemId, newCharges);
  // Checked before anything is written: on failure the sum stays as it was and the answer is
  // empty.
  if (!before || !after) {
    LogError(Format("UpdateTotemNature  totemId: {0} oldNum: {1} newNum: {2}. {3}", totemId, oldCharges, newCharges,
                    "there is no such number of charges"));
    return change;
  }
  for (auto& [key, value] : after->Natures) {
    auto old = std::find_if(before->Natures.begin(), before->Natures.end(), [&](auto& n) { return n.first == key; });
    // New minus old: a nature going from 30 to 50 gives 20, and the way back gives -20.
    if (old != before->Natures.end()) change[key] += value - old->second;
  }
  // The sum is already updated here, so a caller must not add the returned change to it again.
  for (auto& [key, value] : change) ToTemNatures[key] += value;
  return change;
}

}  // namespace local_server

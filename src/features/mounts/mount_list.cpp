/*
 * Keeps the list of mounts that the server has told of. Its entries are the same shared objects as
 * in PetTree::Pets, so a change made through one is seen through the other. The actor's
 * fightMountIDList repeats which of them are out: UpdatePetInfo changes it singly,
 * BindFightMountList builds it anew. Lookups go through the list from the front and take the first
 * match.
 */
#include "features/mounts/mount_list.h"

#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "player/actor_info.h"
#include "player/player.h"

namespace PLAYER {

List<Shared<PetInfo>> m_petInfo_list;

static Shared<PetInfo> First(const auto& matches) {
  for (auto& pet : m_petInfo_list)
    if (matches(*pet)) return pet;
  return nullptr;
}

void ClearPetList() { m_petInfo_list.clear(); }

// Writes the message into the tree's own object instead of making a new one. A type that the tree
// doesn't know gives null, and AddPet then ignores it.
Shared<PetInfo> GetPetInfo(const PKS_ZC_MOUNT_PET& m) {
  auto pet = PetTree::Pets.Find(m.TypeId);
  if (!pet) return nullptr;
  (*pet)->Init(m);
  return *pet;
}
void AddPet(const PKS_ZC_MOUNT_PET& m) {
  auto pet = GetPetInfo(m);
  if (!pet) return;
  // A mount that is already listed moves to the end instead of appearing twice. The order is
  // therefore lost until SortPetInfoList runs.
  m_petInfo_list.Remove(pet);
  m_petInfo_list.push_back(pet);
}
void SortPetInfoList() {
  // Owned mounts come first, then the lower Order; equal ones keep their order.
  std::stable_sort(m_petInfo_list.begin(), m_petInfo_list.end(),
                   [](auto& a, auto& b) { return a->IsHave != b->IsHave ? a->IsHave : a->Order() < b->Order(); });
}
// Resets the objects but leaves m_petInfo_list filled; ClearPetList empties that.
void ResetMountList() {
  for (auto& [id, pet] : PetTree::Pets) pet->Reset();
  PetTree::Forget();
}

void UpdatePetInfo(std::uint64_t uid, int instanceID, int isEquip, int isExist) {
  for (auto& pet : m_petInfo_list) {
    if (pet->Pet_uid != uid || !pet->IsOut()) continue;
    pet->IsEquip = isEquip;
    pet->IsExist = isExist;
    pet->Instance_id = instanceID;
    auto info = CurrentActorInfo();
    // Without an actor the mount itself has been updated already, and BindFightMountList can fill
    // in the ids later.
    if (!info) return;
    auto& fighting = info->fightMountIDList;
    // 0 takes the id out and 1 adds it once; other values leave the list alone.
    if (isExist == 0) fighting.Remove(uid);
    else if (isExist == 1 && !fighting.Contains(uid)) fighting.push_back(uid);
  }
}
void BindFightMountList() {
  auto info = CurrentActorInfo();
  if (!info) return;
  info->fightMountIDList.clear();
  for (auto& pet : m_petInfo_list)
    if (pet->IsOut()) info->fightMountIDList.push_back(pet->Pet_uid);
}

Shared<PetInfo> GetPetInfo(int id) {
  return First([&](auto& pet) { return pet.ID() == id; });
}
int GetPetTypeId(int instanceID) {
  auto pet = First([&](auto& p) { return p.Instance_id == instanceID; });
  return pet ? pet->Type_id() : 0;
}
std::uint64_t GetPetUId(int instanceID) {
  auto pet = First([&](auto& p) { return p.Instance_id == instanceID; });
  return pet ? pet->Pet_uid : 0;
}
std::uint64_t GetPetUIdByType(int typeID) {
  auto pet = First([&](auto& p) { return p.Type_id() == typeID; });
  return pet ? pet->Pet_uid : 0;
}
int GetPetInstanceID(int typeID) {
  auto pet = First([&](auto& p) { return p.Type_id() == typeID; });
  // Here a missing mount gives -1, unlike the 0 of the lookups above.
  return pet ? pet->Instance_id : -1;
}

static Shared<PetInfo> Ridden() {
  return First([](auto& pet) { return pet.IsRidden(); });
}
int GetMountCount() {
  int count = 0;
  // Counts over the whole tree, not over the list.
  for (auto& [id, mount] : PetTree::Pets) count += mount->IsHave;
  return count;
}

std::uint64_t GetEquipPet_uid() {
  auto pet = Ridden();
  return pet ? pet->Pet_uid : 0;
}
Shared<PetInfo> GetCurEquipPetInfo() {
  auto info = CurrentActorInfo();
  if (!info) return nullptr;
  // A ridden mount goes before a fighting one. On foot it is the first of the fighting ids, or
  // null if there are none.
  if (info->mountId != 0) return Ridden();
  if (info->fightMountIDList.empty()) return nullptr;
  return First([&](auto& pet) { return pet.Pet_uid == info->fightMountIDList[0]; });
}
std::uint64_t GetMaxQualityPetUid() {
  // Among equals the first in the list wins, so the sorting matters; an empty list gives 0.
  auto best = std::max_element(m_petInfo_list.begin(), m_petInfo_list.end(),
                               [](auto& a, auto& b) { return a->Quality() < b->Quality(); });
  return best == m_petInfo_list.end() ? 0 : (*best)->Pet_uid;
}

}  // namespace PLAYER

#pragma once
#include <cstdint>

#include "base/list.h"
#include "base/ref.h"

struct PKS_ZC_MOUNT_PET;
namespace Share {
class PetInfo;
}

// The player's mounts, which can also fight. The records are those of the pet tree.
namespace PLAYER {

using Share::PetInfo;
extern base::List<base::Shared<PetInfo>> m_petInfo_list;

void ClearPetList();
base::Shared<PetInfo> GetPetInfo(const PKS_ZC_MOUNT_PET& m);  // null for a type that the tree lacks
void AddPet(const PKS_ZC_MOUNT_PET& m);
void SortPetInfoList();  // owned ones first
void ResetMountList();   // nothing is owned any more

void UpdatePetInfo(std::uint64_t uid, int instanceID, int isEquip, int isExist);
void BindFightMountList();

base::Shared<PetInfo> GetPetInfo(int id);
inline base::Shared<PetInfo> GetPetById(int id) { return GetPetInfo(id); }
std::uint64_t GetPetUId(int instanceID);  // 0
std::uint64_t GetEquipPet_uid();          // 0
int GetMountCount();                      // of those that the player owns
inline int GetPetCount() { return m_petInfo_list.Count(); }
base::Shared<PetInfo> GetCurEquipPetInfo();  // the one that is ridden, or fights first

// --- nothing in the game calls these
int GetPetTypeId(int instanceID);           // 0 when there is none
std::uint64_t GetPetUIdByType(int typeID);  // 0
int GetPetInstanceID(int typeID);           // −1
std::uint64_t GetMaxQualityPetUid();

}  // namespace PLAYER

#pragma once
#include <cstdint>
#include <string>

#include "base/list.h"

// The player's battle pets.
struct PKS_ZC_PET_LIST;

namespace PLAYER {
void InitPetList(const PKS_ZC_PET_LIST& m);  // all of them, and the state of the pet treasure
base::List<int> EquipPetIds();                                  // actors of those that fight
void SetPetDeadTime(std::uint64_t uid, const std::string& at);  // of one that has just died
}  // namespace PLAYER

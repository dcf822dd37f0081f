#pragma once
#include <cstdint>
#include <string>

#include "base/list.h"

// The player's battle pets.
namespace PLAYER {
base::List<int> EquipPetIds();                                  // actors of those that fight
void SetPetDeadTime(std::uint64_t uid, const std::string& at);  // of one that has just died
}  // namespace PLAYER

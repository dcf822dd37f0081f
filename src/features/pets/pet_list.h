#pragma once
#include <cstdint>
#include <string>

#include "base/list.h"

// The player's battle pets.
struct PKS_ZC_PET_LIST;

namespace PLAYER {
void InitPetList(const PKS_ZC_PET_LIST& m);  // all of them, and the state of the pet treasure
base::List<int> EquipPetIds();                                  // actors of those that fight
// What can be done now for each pet that fights.
struct PetChances {
  bool raiseStar = false, revive = false, refine = false, levelUp = false;
};
base::List<PetChances> FightingPetChances();
bool FightPetRedDot();   // a place to fight is free, and there is a pet for it
bool HolidayPetReady();  // the player has all pieces of the season's pet
void SetPetDeadTime(std::uint64_t uid, const std::string& at);  // of one that has just died
}  // namespace PLAYER

#pragma once
#include <vector>

// The pets that fight beside the player, as the advice on becoming stronger rates them.
struct FightingPet {
  int level = 0, stars = 0, score = 0;
};
std::vector<FightingPet> FightingPets();

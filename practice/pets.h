#pragma once
#include <vector>

#include "net/messages/records.h"
#include "practice/world.h"

// Battle pets. They and their pieces are given and taken through the ledger, by their ids in the table Pet.
namespace practice {

std::vector<PKS_ZC_PET>& PetsOf(Player& player);      // with the pieces
std::vector<PKS_ZC_PET> FightersOf(Player& player);   // by their places, which count from 1; including the dead ones
void TellPet(Player& player, const PKS_ZC_PET& pet);  // sends its current state

}  // namespace practice

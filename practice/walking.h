#pragma once
#include "practice/world.h"

namespace practice {

// Leads somebody there, around what stands between. All in the zone are told, and after whom it is.
void Lead(World& world, Unit& unit, Point to, int target = 0);
void TellStop(World& world, const Unit& unit);
void EndWalk(Player& player);  // its game has done so by itself, and needs no word of it

}  // namespace practice

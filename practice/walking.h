#pragma once
#include "practice/world.h"

namespace practice {

void TellWalk(World& world, const Unit& unit, int target = 0);  // where it is going, and after whom
void TellStop(World& world, const Unit& unit);
void EndWalk(Player& player);  // its game has done so by itself, and needs no word of it

}  // namespace practice

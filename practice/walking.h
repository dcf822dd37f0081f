#pragma once
#include "practice/world.h"

namespace practice {

// Leads somebody there, around what stands between. All in the zone are told, and after whom it is.
void Lead(World& world, Unit& unit, Point to, int target = 0);
void TellStop(World& world, const Unit& unit);

// Before a blow, a talk or a way on which it is led, a player stands still, and its game says where. So it is there,
// however far behind its walk was here, as after a lost connection. Who is being led is where it has got to.
Point PlaceOf(const Player& player);
void EndWalk(Player& player);  // its game has done so by itself, and needs no word of it

}  // namespace practice

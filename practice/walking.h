#pragma once
#include "practice/world.h"

namespace practice {

// Leads a unit there, around what stands between. All in the zone are told, and also whom it pursues.
void Lead(World& world, Unit& unit, Point to, int target = 0);
void TellStop(World& world, const Unit& unit);

// Before a blow, a talk or a guided walk a player stands still, and its game reports where. That place counts, however
// far behind the server's was, as after a lost connection. A player being led is where the server has it.
Point PlaceOf(const Player& player);
void EndWalk(Player& player);  // its game has already ended it, and gets no message

}  // namespace practice

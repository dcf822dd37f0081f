#pragma once
#include "practice/world.h"

// So that nobody stands in anybody.
namespace practice {

// Of a few places around there, the one that is farthest from all of these.
Point RoomAmong(World& world, int zone, Point middle, float range, const std::vector<Point>& taken);
// The same, for somebody who comes to those who stand in the zone. It may be one of them.
Point RoomNear(World& world, int zone, Point middle, float range, const Unit* who = nullptr);

// Between its body and the nearest other one, if it stood there. Who is heading somewhere counts as being there. Pets
// give way to all, and only they to pets.
float GapAt(World& world, int zone, Point place, const Unit& who);
constexpr float Brush = -0.2f;  // two who are closer stand in each other
inline bool IsCrowded(World& world, const Unit& who) { return GapAt(world, who.zone, who.At(world.now), who) < Brush; }

// There, or next to who stands there.
Point BesideOthers(const Player& player, int zone, Point at);
// Leads it to where it reaches the foe, beside all others. True: it stands there.
bool TakePlace(World& world, Unit& who, const Unit& foe, float reach);

}  // namespace practice

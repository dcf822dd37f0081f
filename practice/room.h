#pragma once
#include "practice/world.h"

// Keeps units from standing inside each other.
namespace practice {

// Of a few places around there, the one that is farthest from all of these.
Point RoomAmong(World& world, int zone, Point middle, float range, const std::vector<Point>& taken);
// The same, for a newcomer among those who stand in the zone, or for one of them.
Point RoomNear(World& world, int zone, Point middle, float range, const Unit* who = nullptr);

// The space around its body if it stood there. The others count as being where they are heading. Pets make way for
// everybody, but only pets make way for pets.
float GapAt(World& world, int zone, Point place, const Unit& who);
constexpr float Brush = -0.2f;  // below this, two stand in each other
inline bool IsCrowded(World& world, const Unit& who) { return GapAt(world, who.zone, who.At(world.now), who) < Brush; }

// That place, or a free one near it.
Point BesideOthers(const Player& player, int zone, Point at);
// Leads it to a free place within reach of the foe. True: it stands there.
bool TakePlace(World& world, Unit& who, const Unit& foe, float reach);

}  // namespace practice

#pragma once
#include "practice/world.h"

namespace practice {

// Of a few places around there, the one that is farthest from all of these.
Point RoomAmong(World& world, int zone, Point middle, float range, const std::vector<Point>& taken);
// The same, for somebody who comes to those who stand in the zone.
Point RoomNear(World& world, int zone, Point middle, float range);

}  // namespace practice

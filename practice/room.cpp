#include "practice/room.h"

namespace practice {

Point RoomAmong(World& world, int zone, Point middle, float range, const std::vector<Point>& taken) {
  constexpr float Enough = 2.5f;
  Point best = middle;
  float mostRoom = -1;
  for (int i = 0; i < 16 && mostRoom < Enough; ++i) {
    const Point place = world.GroundOf(zone).Near(middle, range, world.chance);
    float room = Enough;
    for (const Point& other : taken) room = std::min(room, Distance(other, place));
    if (room > mostRoom) std::tie(best, mostRoom) = std::pair(place, room);
  }
  return best;
}

Point RoomNear(World& world, int zone, Point middle, float range) {
  std::vector<Point> taken;
  for (const Unit* unit : world.In(zone)) taken.push_back(unit->Goal());
  return RoomAmong(world, zone, middle, range, taken);
}

}  // namespace practice

/*
 * Finds places where units don't overlap, by trying a limited number of candidates and keeping the
 * roomiest. RoomAmong and RoomNear scatter random points and compare the distances between
 * centres. GapAt measures from body to body instead; PlaceAround uses it to search a circle, for
 * BesideOthers around a wanted point and for TakePlace around a foe. Units count at their goals,
 * so two that are still walking don't choose the same spot.
 */
#include "practice/room.h"

#include "practice/monster.h"
#include "practice/walking.h"

namespace practice {

Point RoomAmong(World& world, int zone, Point middle, float range, const std::vector<Point>& taken) {
  constexpr float Enough = 2.5f;
  Point best = middle;
  // Below any distance, so the first try already replaces the middle. With rooms of 1.0, 1.8 and
  // 2.5 the third try ends the search.
  float mostRoom = -1;
  for (int i = 0; i < 16 && mostRoom < Enough; ++i) {
    const Point place = world.GroundOf(zone).Near(middle, range, world.chance);
    float room = Enough;
    for (const Point& other : taken) room = std::min(room, Distance(other, place));
    if (room > mostRoom) std::tie(best, mostRoom) = std::pair(place, room);
  }
  return best;
}

Point RoomNear(World& world, int zone, Point middle, float range, const Unit* who) {
  std::vector<Point> taken;
  for (const Unit* unit : world.In(zone))
    if (unit != who) taken.push_back(unit->Goal());
  return RoomAmong(world, zone, middle, range, taken);
}

float GapAt(World& world, int zone, Point place, const Unit& who) {
  constexpr float Wide = 5;
  float gap = Wide;
  for (const Unit* other : world.In(zone)) {
    // The dead take no space here, though RoomNear does count them.
    if (other == &who || (other->kind == Unit::PET && who.kind != Unit::PET) || other->Dead()) continue;
    // Negative when bodies overlap: centres 1.0 apart with bodies of 0.6 and 0.5 give -0.1, which
    // Brush still allows.
    if (const float far = Distance(other->Goal(), place); far < Wide)
      gap = std::min(gap, far - BodyOf(*other) - BodyOf(who));
  }
  return gap;
}

// The first place at this distance from the middle with elbow room, beginning in that direction, or else the place with
// the most. Empty if there are only walls.
static std::optional<Point> PlaceAround(World& world, int zone, Point middle, float far, float direction,
                                        const Unit& who) {
  constexpr int Places = 16;
  constexpr float Elbows = 0.15f, Turn = 2 * 3.14159f / Places;
  const Ground& ground = world.GroundOf(zone);
  const bool isOnGround = ground.Free(middle);  // games are less strict there
  std::optional<Point> best;
  float mostRoom = -1000;
  for (int i = 0; i < Places && mostRoom < Elbows; ++i) {
    // Alternates between the two sides in steps of 22.5 degrees: 0, +1, -1, +2, -2 and so on to
    // +8, straight opposite.
    const float angle = direction + Turn * static_cast<float>(i % 2 ? (i + 1) / 2 : -i / 2);
    const Point place{middle.x + far * std::cos(angle), middle.y + far * std::sin(angle)};
    if (!(isOnGround ? ground.Clear(middle, place) : ground.Free(place))) continue;
    if (const float room = GapAt(world, zone, place, who); room > mostRoom)
      std::tie(best, mostRoom) = std::pair(place, room);
  }
  return best;
}

Point BesideOthers(const Player& player, int zone, Point at) {
  World& world = *player.world;
  const auto isFree = [&](Point place) { return GapAt(world, zone, place, player) >= Brush; };
  if (isFree(at)) return at;
  // PlaceAround may return a crowded place as its best, hence the second check. When all three
  // circles fail, the unit stays at the wanted point, crowded or not.
  for (const float far : {1.2f, 1.8f, 2.4f})
    if (const auto place = PlaceAround(world, zone, at, far, 0, player); place && isFree(*place)) return *place;
  return at;
}

bool TakePlace(World& world, Unit& who, const Unit& foe, float reach) {
  constexpr float WorthTheWay = 0.3f;  // where it still stands in somebody
  // With a reach of 1 and bodies of 0.5 each, it aims for a distance of 1.3 and accepts 1.5. Big
  // bodies thus stretch the reach, or the foe could not be reached without overlapping.
  const float far = std::max(reach * 0.85f, BodyOf(who) + BodyOf(foe) + 0.3f), arm = std::max(reach, far + 0.2f);
  const Point at = who.At(world.now), there = foe.At(world.now);
  const auto reaches = [&](Point place) { return Distance(place, there) <= arm; };
  if (who.Walks(world.now) && reaches(who.Goal())) return false;
  const float room = GapAt(world, who.zone, at, who);
  if (reaches(at) && room >= Brush) return Approach(world, who, foe, arm);  // it stops
  const auto place = PlaceAround(world, who.zone, there, far, std::atan2(at.y - there.y, at.x - there.x), who);
  // Within reach, moving has to pay: from a room of -0.8 the new place needs at least -0.5, from
  // -0.4 at least -0.2. Out of reach, it goes even to a crowded place.
  if (!place || (reaches(at) && GapAt(world, who.zone, *place, who) < std::min(Brush, room + WorthTheWay)))
    return Approach(world, who, foe, arm);
  Lead(world, who, *place, foe.id);
  return false;
}

}  // namespace practice

// Monsters near the places of arrival, since automatic fighting only looks for foes within 8 units.
#include "practice/feature.h"
#include "practice/monster.h"
#include "practice/open_world.h"
#include "practice/zones.h"

namespace practice {
namespace {

constexpr int Few = 2;
// They stroll a little, and don't notice anybody 4 units away.
constexpr float Away = 6, Closest = 5.6f, Furthest = 6.4f, Apart = 2;

const Row* NearestHerd(World& world, const Row& zone, Point at) {
  const Row* nearest = nullptr;
  float least = 0;
  for (const Row& herd : world.tables["ZoneMonster"].rows) {
    if (herd.Text("zoneName") != zone.Name()) continue;
    const float far = Distance(at, {herd.Float("genPosX"), herd.Float("genPosZ")});
    if (!nearest || far < least) std::tie(nearest, least) = std::pair(&herd, far);
  }
  return nearest;
}

// On the side of its herd, and not too near to other places of arrival.
std::optional<Point> HomeOfOne(World& world, int zone, const std::vector<Point>& arrivals, Point arrival, Point herd) {
  constexpr float FullTurn = 6.28f, Turn = FullTurn / 36;
  const auto homes = world.In<Monster>(zone);
  std::optional<Point> best;
  for (float angle = 0; angle < FullTurn; angle += Turn) {
    const Point home{arrival.x + std::cos(angle) * Away, arrival.y + std::sin(angle) * Away};
    if (best && Distance(*best, herd) <= Distance(home, herd)) continue;
    const bool isFree = std::ranges::all_of(arrivals, [&](Point at) { return Distance(at, home) > Closest; }) &&
                        std::ranges::all_of(homes, [&](auto* one) { return Distance(one->home, home) > Apart; });
    if (isFree && world.GroundOf(zone).Clear(arrival, home)) best = home;
  }
  return best;
}

void Fill(World& world) {
  for (const Row& zone : world.tables["Zone"].rows) {
    if (!IsOpenWorld(zone)) continue;
    const auto arrivals = ArrivalsIn(world, zone.Id());
    for (const Point arrival : arrivals) {
      const Row* herd = NearestHerd(world, zone, arrival);
      if (!herd) break;
      const auto isNear = [&](const Monster* one) { return Distance(one->home, arrival) < Furthest; };
      const Point middle{herd->Float("genPosX"), herd->Float("genPosZ")};
      const int kind = world.tables["Monster"][std::string_view(herd->Text("monsterName"))].Id();
      for (auto near = std::ranges::count_if(world.In<Monster>(zone.Id()), isNear); near < Few; ++near)
        if (const auto home = HomeOfOne(world, zone.Id(), arrivals, arrival, middle))
          Spawn(world, kind, zone.Id(), *home).place = herd;
    }
  }
}

// A second later, the herds and the people are in their places.
const Feature feature{{.started = [](World& world) { world.After(1, [&world] { Fill(world); }); }}};

}  // namespace
}  // namespace practice

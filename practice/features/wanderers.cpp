// Other players, so that the world isn't empty: they walk a little, stand a little, and sometimes say something.
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/open_world.h"
#include "practice/room.h"
#include "practice/walking.h"

namespace practice {
namespace {

constexpr const char* lines[] = {"有人一起去矿洞吗？", "面包房的小麦今天又烤焦了。", "青禾坡的史莱姆好圆。", "求组队！",
                                 "谁看见我的羊了？"};

struct Wanderer final : Player {
  using Player::Player;
  double next = 0;
};

// Between one of the townspeople and the camera.
bool HidesSomebody(World& world, int zone, Point place) {
  return std::ranges::any_of(world.In(zone), [&](const Unit* one) {
    return one->kind == Unit::NPC && Distance({one->to.x - 1.5f, one->to.y + 1.5f}, place) < 3;
  });
}
bool IsRoom(World& world, int zone, Point place) {
  return !HidesSomebody(world, zone, place) &&
         std::ranges::none_of(world.In(zone), [&](const Unit* one) { return Distance(one->to, place) < 2; });
}
// Empty when there is hardly any.
std::optional<Point> RoomAround(World& world, int zone, Point middle, float range) {
  for (int i = 0; i < 8; ++i)
    if (const Point place = world.GroundOf(zone).Near(middle, range, world.chance); IsRoom(world, zone, place))
      return place;
  return {};
}
// Wanderers don't hide townspeople on their way, either.
bool IsWayClear(World& world, int zone, Point from, Point to) {
  const int steps = static_cast<int>(Distance(from, to));
  for (int i = 1; i <= steps; ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(steps);
    if (HidesSomebody(world, zone, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part})) return false;
  }
  return true;
}

// One of the company who has the level for the zone, and isn't in another one.
void Make(World& world, const Row& zone) {
  const int level = zone.Int("mapLv");
  for (const Player* one : CompanyNear(world, world.chance.Range(level, level + 50), CompanySize)) {
    if (one->level < level || !IsOnline(world, one->Uid()) || world.FindPlayer(one->Uid())) continue;
    const Point begin{zone.Float("begin_pos_x"), zone.Float("begin_pos_y")};
    const auto at = RoomAround(world, zone.Id(), begin, 14);
    if (!at) return;
    return world.Tell(zone.Id(),
                      Describe(world.Add(std::make_unique<Wanderer>(world, one->character), zone.Id(), *at)));
  }
}

// Brings each zone of the open world up to its number of wanderers.
void Fill(World& world) {
  for (const Row& zone : world.tables["Zone"].rows)
    if (IsOpenWorld(zone))
      for (auto here = static_cast<int>(world.In<Wanderer>(zone.Id()).size()); here < world.wanderers; ++here)
        Make(world, zone);
}

void Step(World& world) {
  if (world.Every(1)) Fill(world);
  for (Wanderer* who : world.In<Wanderer>(0)) {
    const bool isInTheWay = world.Every(1) && !who->Walks(world.now) && IsCrowded(world, *who);
    if (world.now < who->next && !isInTheWay) continue;
    who->next = world.now + world.chance.Range(3, 12);
    if (world.chance.Range(1, 40) == 1) Say(*who, Channel::Map, lines[world.chance.Index(0, std::size(lines))]);
    const Point at = who->At(world.now);
    const auto to = RoomAround(world, who->zone, at, 10);
    if (to && IsWayClear(world, who->zone, at, *to)) Lead(world, *who, *to);
  }
}

const Feature feature{{.step = Step}};

}  // namespace
}  // namespace practice

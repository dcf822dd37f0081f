// Players walk where their games say, everybody else where the server leads them; all others are notified.
#include "practice/walking.h"
#include "net/messages/actors.h"
#include "practice/feature.h"

namespace practice {

static PKS_ZC_FieldObject_MOVE WalkOf(const World& world, const Unit& unit, int target) {
  const Point at = unit.At(world.now);
  return {.instance_id = unit.id,
          .target_id = target,
          .destination = PKS_ZC_VEC2{.x = unit.to.x, .y = unit.to.y},
          .position = PKS_ZC_VEC2{.x = at.x, .y = at.y},
          .speed_scale = 1,
          .duration = static_cast<float>(unit.arrives - world.now)};
}

static void SetOff(World& world, Unit& unit, Point to, int target) {
  world.Walk(unit, to);
  if (auto* player = dynamic_cast<Player*>(&unit)) player->told = false;
  world.Tell(unit.zone, WalkOf(world, unit, target));
}

void Lead(World& world, Unit& unit, Point to, int target) {
  const auto way = world.GroundOf(unit.zone).Way(unit.At(world.now), to);
  SetOff(world, unit, way.front(), target);
  unit.corners.assign(way.begin() + 1, way.end());
}

static PKS_ZC_CHARACTER_STOP StopOf(const World& world, const Unit& unit) {
  const Point at = unit.At(world.now);
  return {.instance_id = unit.id, .position = PKS_ZC_VEC2{.x = at.x, .y = at.y}};
}
void TellStop(World& world, const Unit& unit) { world.Tell(unit.zone, StopOf(world, unit)); }

Point PlaceOf(const Player& player) { return player.ledTo ? player.At(player.world->now) : player.to; }
void EndWalk(Player& player) {
  player.world->Place(player, player.zone, PlaceOf(player));
  player.told = true;
  player.ledTo = 0;
}

namespace {

void Walk(Player& me, const PKS_CZ_CHARACTER_MOVE& m) {
  World& world = *me.world;
  if (!me.settled) return;  // a late step from the previous zone
  if (me.Dead() || !std::isfinite(m.x) || !std::isfinite(m.y)) return;
  if (std::abs(m.x) > 10000 || std::abs(m.y) > 10000) return;
  world.Walk(me, {m.x, m.y});
  me.told = false;
  me.ledTo = 0;
  world.Tell(me.zone, WalkOf(world, me, 0), &me);
}

// The unit that this one pursues. Players are only led to places, whatever they have fought.
int Pursued(const Unit& unit) {
  const auto* player = dynamic_cast<const Player*>(&unit);
  return player && !player->Wanders() ? 0 : unit.target;
}

// Sends it around the next corner: a moment early where possible, or it would stop there briefly.
void GoOn(World& world, Unit& unit) {
  constexpr double Moment = 0.1;
  if (unit.corners.empty() || world.now < unit.arrives - Moment) return;
  if (unit.Dead()) return unit.corners.clear();
  if (world.now < unit.arrives && !world.GroundOf(unit.zone).Clear(unit.At(world.now), unit.corners.front())) return;
  auto corners = std::exchange(unit.corners, {});
  SetOff(world, unit, corners.front(), Pursued(unit));
  corners.pop_front();
  unit.corners = std::move(corners);
}

// Games may want to know that a walk has ended. It hasn't while players are steered by hand: then games report a new
// point five times a second.
void Step(World& world) {
  constexpr double Pause = 0.3;
  for (Unit* unit : world.In(0)) GoOn(world, *unit);
  for (Player* player : world.In<Player>(0))
    if (!player->told && world.now > player->arrives + Pause) {
      player->told = true;
      const PKS_ZC_VEC2 at{.x = player->to.x, .y = player->to.y};
      player->Send(PKS_ZC_CHARACTER_STOP{.instance_id = player->id, .position = at});
    }
}

// The game shows everybody in the list of a zone's players as standing.
void TellWalks(Player& me) {
  const World& world = *me.world;
  for (const Player* one : world.In<Player>(me.zone))
    if (one != &me && one->Walks(world.now)) me.Send(WalkOf(world, *one, Pursued(*one)));
}

const Answers answers{Walk};
const Feature feature{{.step = Step, .looks = TellWalks}};

}  // namespace
}  // namespace practice

#pragma once
#include "net/messages/dungeons.h"
#include "practice/world.h"

namespace practice {

// A copy of a zone for one dungeon, battle or party. A feature derives its own kind, opens it, and takes players in
// with EnterDungeon or EnterZone. It begins empty, and closes with all that is in it when its last player has left.
class Instance {
 public:
  virtual ~Instance() = default;

  World* world = nullptr;
  int zone = 0;            // for World::In, Tell, Spawn and Summon; the game knows it as ZoneId(zone)
  double opened = 0;       // World::now
  bool stays = false;      // even without players
  bool isDungeon = false;  // its players have come by EnterDungeon

  virtual void Arrived(Player&) {}   // has loaded the zone, and has been told who is there
  virtual void Returned(Player&) {}  // the same after a lost connection: it has missed messages to the whole zone
  virtual void Step() {}
  virtual void Struck(Unit& /*target*/, Unit& /*by*/, int /*damage*/) {}
  virtual void Fell(Unit& /*who*/, Unit& /*by*/) {}  // a monster is gone afterwards, a player lies there
  virtual void Left(Player&) {}
  virtual bool MonstersPay() const { return true; }         // whether killing them pays, as in the open world
  virtual bool TeamsSetOff() const { return false; }        // false where it would end a fight, or waste a ticket
  virtual bool Shows(const Player&) const { return true; }  // whether the others see this player
  virtual std::optional<Point> Start(const Player&) {
    return {};
  }  // where one begins and gets up; empty: the zone's own

  void After(double seconds, std::function<void()> then);  // unless it has closed by then
};

Instance& Open(World& world, int zoneId, std::unique_ptr<Instance> instance);
template <class Kind, class... Arguments>
Kind& Open(World& world, int zoneId, Arguments&&... arguments) {
  return static_cast<Kind&>(Open(world, zoneId, std::make_unique<Kind>(std::forward<Arguments>(arguments)...)));
}

// The instance that the unit is in; null in the open world, and in an instance of another kind.
template <class Kind = Instance>
Kind* InstanceOf(const World& world, const Unit& unit) {
  const auto found = world.instances.find(unit.zone);
  return found == world.instances.end() ? nullptr : dynamic_cast<Kind*>(found->second.get());
}
template <class Kind = Instance>
Kind* InstanceOf(const Player& player) {
  return InstanceOf<Kind>(*player.world, player);
}

// With all its life. The caller fills in what the answer says of the dungeon (DungeonId, Type); the rest is added.
void EnterDungeon(Player& player, Instance& instance, PKS_ZC_ENTER_DUNGEON answer);
void ReturnToWorld(Player& player);  // to where it last stood in the open world, with all its life

// As its game sees it: false on a battlefield or a training map.
bool IsInDungeon(const Player& player);
bool IsSeen(const Player& player);  // by the others in its zone

// The result of a fight covers the picture, so it is sent after the last blow is seen, if the player is still there.
template <class Message>
void TellEnd(Player& player, const Message& result) {
  player.AfterAMoment([result, zone = player.zone](Player& player) {
    if (player.zone == zone) player.Send(result);
  });
}

void StepInstances(World& world);

}  // namespace practice

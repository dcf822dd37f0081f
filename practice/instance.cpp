/*
 * Opens copies of zones, moves players in and out, and closes those left empty. Open gives a copy
 * its world, number and time, which EnterDungeon and After rely on, so it comes first.
 */
#include "practice/instance.h"

#include "base/callback.h"
#include "practice/looks.h"
#include "practice/room.h"
#include "practice/zones.h"

namespace practice {

void Instance::After(double seconds, std::function<void()> then) {
  // Looks the copy up by number instead of keeping `this`, which may be gone by then.
  world->After(seconds, [&world = *world, zone = zone, then = std::move(then)] {
    if (world.instances.contains(zone)) then();
  });
}

Instance& Open(World& world, int zoneId, std::unique_ptr<Instance> instance) {
  // The rising counter keeps numbers unique. If ZoneIds were 1000, the third opening, for zone 12,
  // would get 3012.
  const int zone = ++world.instancesOpened * ZoneIds + zoneId;
  instance->world = &world;
  instance->zone = zone;
  instance->opened = world.now;
  return *(world.instances[zone] = std::move(instance));
}

void EnterDungeon(Player& player, Instance& instance, PKS_ZC_ENTER_DUNGEON answer) {
  World& world = *player.world;
  instance.isDungeon = true;
  // Must precede Place, as it says goodbye to the zone the player is still in.
  LeaveZone(player);
  world.Place(player, instance.zone, BesideOthers(player, instance.zone, StartOf(player, instance.zone)));
  player.hp = player.maxHp;
  answer.Channel = 1;
  answer.DungeonUid = instance.zone / ZoneIds;
  // The difference is zero or negative: opened 90 seconds ago, the clock goes back by 90.
  answer.startTime = world.Clock().AddSeconds(instance.opened - world.now).ToString();
  player.entrance = [answer](Player& me) mutable {
    // Described at each call, as the entrance can be shown again later.
    answer.myself = DescribeFully(me);
    me.Send(answer);
  };
  ShowEntrance(player);
}

void ReturnToWorld(Player& player) {
  player.hp = player.maxHp;
  EnterZone(player, player.character->zone, player.character->at);
}

bool IsInDungeon(const Player& player) {
  const Instance* instance = InstanceOf(player);
  return instance && instance->isDungeon;
}

bool IsSeen(const Player& player) {
  const Instance* instance = InstanceOf(player);
  return !instance || instance->Shows(player);
}

void StepInstances(World& world) {
  for (auto next = world.instances.begin(); next != world.instances.end();) {
    const auto current = next++;
    Instance& instance = *current->second;
    // A new copy without guests closes at the next step unless it stays.
    if (instance.stays || !world.Guests(instance.zone).empty()) {
      base::Guarded("practice", [&] { instance.Step(); });
      continue;
    }
    for (const Unit* unit : world.In(instance.zone)) world.Remove(unit->id);
    world.instances.erase(current);
  }
}

}  // namespace practice

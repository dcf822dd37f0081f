// Monsters: they stroll about, notice who comes near or hits them, run after it, strike, and go home again.
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "practice/feature.h"
#include "practice/monster.h"
#include "practice/walking.h"

namespace practice {
namespace {

PKS_ZC_MONSTER_SIMPLE_INFO Describe(const World& world, const Monster& monster, bool born) {
  const Point at = monster.At(world.now);
  PKS_ZC_MONSTER_SIMPLE_INFO info{.monsterInfo = PKS_ZC_MONSTER_INFO{.instance_id = monster.id,
                                                                     .type_id = monster.row.Id(),
                                                                     .hp = monster.hp,
                                                                     .hp_max = monster.maxHp,
                                                                     .angle = monster.angle,
                                                                     .pos = PKS_ZC_VEC2{.x = at.x, .y = at.y}},
                                  .isBorn = born};
  if (monster.Walks(world.now))
    info.moveInfo = PKS_ZC_MONSTER_SIMPLE_INFO::MOVE_INFO{.destX = monster.to.x,
                                                          .destY = monster.to.y,
                                                          .speedScale = 1,
                                                          .duration = static_cast<float>(monster.arrives - world.now)};
  return info;
}

void Make(World& world, const Row& place, int zone) {
  const Row& row = world.tables["Monster"][std::string_view(place.Text("monsterName"))];
  if (!row.Id()) return;
  auto made = std::make_unique<Monster>(place, row);
  made->name = row.Name();
  made->level = row.Int("level");
  made->maxHp = made->hp = std::max(1, row.Int("PRO_MAX_HP"));
  made->attack = row.Int("PRO_ATK");
  made->speed = std::max(50, row.Int("BasicSPD"));
  made->angle = world.chance.Range(0, 359);
  const Point home = world.GroundOf(zone).Near({place.Float("genPosX"), place.Float("genPosZ")},
                                               place.Float("genRange"), world.chance);
  made->home = home;
  const Monster& monster = world.Add(std::move(made), zone, home);
  world.Tell(zone, Describe(world, monster, true));
}

void FillPlace(World& world, const Row& place, int zone) {
  const auto all = world.In<Monster>(zone);
  const auto here = std::count_if(all.begin(), all.end(), [&](auto* m) { return &m->place == &place; });
  for (auto i = here; i < place.Int("max"); ++i) Make(world, place, zone);
}

// Only the open world, one at a time. Dungeons are filled when somebody enters, or by the game itself.
void Fill(World& world) {
  for (const Row& place : world.tables["ZoneMonster"].rows) {
    const Row& zone = world.tables["Zone"][std::string_view(place.Text("zoneName"))];
    if (zone.Int("AreaID") <= 0) continue;
    const auto all = world.In<Monster>(zone.Id());
    const auto here = std::count_if(all.begin(), all.end(), [&](auto* m) { return &m->place == &place; });
    if (here < place.Int("max")) Make(world, place, zone.Id());
  }
}

Player* Notice(World& world, const Monster& monster) {
  constexpr int Crowd = 2;  // more don't join in unless they are struck
  const float range = monster.row.Float("SearchRange") / 2;
  const auto all = world.In<Monster>(monster.zone);
  for (Player* player : world.In<Player>(monster.zone))
    if (std::count_if(all.begin(), all.end(), [&](auto* m) { return m->target == player->id; }) < Crowd &&
        player->guest && player->arrived && !player->Dead() &&
        Distance(player->At(world.now), monster.At(world.now)) < range)
      return player;
  return nullptr;
}

void GoHome(World& world, Monster& monster) {
  monster.target = 0;
  monster.hp = monster.maxHp;
  world.Walk(monster, monster.home);
  TellWalk(world, monster);
  world.Tell(monster.zone, PKS_ZC_CHARACTER_HP{.instance_id = monster.id, .max_hp = monster.maxHp, .hp = monster.hp});
}

void Think(World& world, Monster& monster) {
  constexpr float Leash = 24, Arm = 1.6f;
  monster.nextThought = world.now + 0.4;
  const Point at = monster.At(world.now);
  if (!monster.target)
    if (const Player* near = Notice(world, monster)) monster.target = near->id;
  if (!monster.target) {
    if (monster.Walks(world.now) || world.chance.Range(1, 12) > 1) return;
    world.Walk(monster, world.GroundOf(monster.zone).Near(monster.home, 4, world.chance));
    return TellWalk(world, monster);
  }
  auto* target = dynamic_cast<Player*>(world.Find(monster.target));
  if (!target || target->zone != monster.zone || target->Dead() || !target->arrived ||
      Distance(at, monster.home) > Leash)
    return GoHome(world, monster);

  const Point there = target->At(world.now);
  const float distance = Distance(at, there);
  if (distance > Arm) {  // up to it, not into it
    const float part = (distance - Arm * 0.7f) / distance;
    world.Walk(monster, {at.x + (there.x - at.x) * part, at.y + (there.y - at.y) * part});
    return TellWalk(world, monster, target->id);
  }
  if (monster.Walks(world.now)) {
    world.Place(monster, monster.zone, at);
    TellStop(world, monster);
  }
  if (world.now < monster.nextBlow) return;
  const int pace = std::max(500, monster.row.Int("BasicASPD"));
  monster.nextBlow = world.now + pace * 0.001 * 1.4;
  const auto damage = Hurt(world, *target, Strike(world, monster, *target));
  world.Tell(monster.zone,
             PKS_ZC_CHARACTER_ATTACK{.attacker_id = monster.id, .attack_speed = pace, .damage_list = {damage}});
}

void Step(World& world) {
  if (world.Every(1)) Fill(world);
  for (Monster* monster : world.In<Monster>(0))
    if (!monster->Dead() && world.now >= monster->nextThought) Think(world, *monster);
}

void Show(Player& player) {
  World& world = *player.world;
  PKS_ZC_MONSTER_INFOList list;
  for (const Monster* monster : world.In<Monster>(player.zone))
    if (!monster->Dead()) list.monster_list.push_back(Describe(world, *monster, false));
  if (!list.monster_list.empty()) player.Send(list);
}

const Feature feature{{.step = Step, .arrives = Show}};

}  // namespace
void FillZone(World& world, int zone) {
  for (const Row& place : world.tables["ZoneMonster"].rows)
    if (place.Text("zoneName") == world.ZoneRow(zone).Name()) FillPlace(world, place, zone);
}

}  // namespace practice

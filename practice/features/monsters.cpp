// Monsters stroll about, notice players who come near or hit them, run after them, strike, and go home.
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "practice/feature.h"
#include "practice/monster.h"
#include "practice/open_world.h"
#include "practice/room.h"
#include "practice/walking.h"

namespace practice {
namespace {

// Gives the place where the monster is now, not where its walk began, so that a player who arrives
// midway sees it in the right spot.
PKS_ZC_MONSTER_SIMPLE_INFO Describe(const World& world, const Monster& monster, bool born) {
  const Point at = monster.At(world.now);
  PKS_ZC_MONSTER_SIMPLE_INFO info{.monsterInfo = PKS_ZC_MONSTER_INFO{.instance_id = monster.id,
                                                                     .type_id = monster.row.Id(),
                                                                     .hp = monster.hp,
                                                                     .hp_max = monster.maxHp,
                                                                     .angle = monster.angle,
                                                                     .pos = PKS_ZC_VEC2{.x = at.x, .y = at.y}},
                                  .isBorn = born};
  // The duration is what remains of the walk: with arrives at 100 and now at 98.5 it is 1.5
  // seconds, counted from the position above.
  if (monster.Walks(world.now))
    info.moveInfo = PKS_ZC_MONSTER_SIMPLE_INFO::MOVE_INFO{.destX = monster.to.x,
                                                          .destY = monster.to.y,
                                                          .speedScale = 1,
                                                          .duration = static_cast<float>(monster.arrives - world.now)};
  return info;
}

Point HomeIn(World& world, const Row& place, int zone) {
  std::vector<Point> taken;
  // Takes the homes of the monsters, not their present places, so that one which strolls or hunts
  // keeps its spot. Players count with the point they are heading for.
  for (const Monster* other : world.In<Monster>(zone)) taken.push_back(other->home);
  for (const Player* player : world.In<Player>(zone)) taken.push_back(player->Goal());
  return RoomAmong(world, zone, {place.Float("genPosX"), place.Float("genPosZ")}, place.Float("genRange"), taken);
}
Monster& Make(World& world, const Row& place, int zone, Point home, float strength = 1) {
  Monster& made =
      Spawn(world, world.tables["Monster"][std::string_view(place.Text("monsterName"))].Id(), zone, home, strength);
  // FillPlace counts by this pointer and ComeAgain reads it after the monster has fallen, so the
  // table's rows must stay where they are.
  made.place = &place;
  return made;
}

// At its old place, or some steps nearer to its herd if a player stands there. Its home stays the same.
void MakeAnother(World& world, const Row& place, int zone, Point home) {
  constexpr float Beside = 2.5f, Steps = 4, Around = 2;
  const auto isBeside = [&](const Player* player) { return Distance(player->At(world.now), home) < Beside; };
  Point at = home;
  if (std::ranges::any_of(world.Guests(zone), isBeside)) {
    const Point herd{place.Float("genPosX"), place.Float("genPosZ")};
    // A home 20 away from the herd gives 4 / 20, a shift of 4 towards it. Within 4 steps the part
    // is 1, the herd's own spot, and the division can't be by 0.
    const float part = Steps / std::max(Steps, Distance(home, herd));
    at = RoomNear(world, zone, {home.x + (herd.x - home.x) * part, home.y + (herd.y - home.y) * part}, Around);
  }
  // Spawn makes the place of appearance the home, so the old home is put back. Otherwise the
  // monster would creep towards the herd with each return.
  Make(world, place, zone, at).home = home;
}

// Fills only the open world. Dungeons are filled when somebody enters, or by the game itself.
void FillTheWorld(World& world) {
  for (const Row& place : world.tables["ZoneMonster"].rows) {
    const Row& zone = world.tables["Zone"][std::string_view(place.Text("zoneName"))];
    if (IsOpenWorld(zone)) FillPlace(world, place, zone.Id());
  }
}

// The company is left alone while it strolls through the open world.
Unit* Notice(World& world, const Monster& monster) {
  constexpr int Crowd = 2;  // more don't join in unless they are struck
  // Half of the table's SearchRange is used. In a dungeon it is raised to at least 5.
  const float range = monster.row.Float("SearchRange") / 2;
  // A zone that differs from its ZoneId isn't in the open world. There the nearest foe of whatever
  // kind is noticed, with no limit on the crowd.
  if (monster.zone != ZoneId(monster.zone)) return NearestFoe(world, monster, std::max(range, 5.0f));
  // Takes the first player that fits, not the nearest. A player whom two monsters already target
  // is passed over.
  for (Player* player : world.Guests(monster.zone))
    if (AreFoes(monster, *player) && Distance(player->At(world.now), monster.At(world.now)) < range &&
        std::ranges::count(world.In<Monster>(monster.zone), player->id, &Monster::target) < Crowd)
      return player;
  return nullptr;
}

void GoHome(World& world, Monster& monster) {
  // Healing at once means that a monster lured off its ground can't be worn down bit by bit. The
  // zone has to be told, as no blow explains the change.
  monster.hp = monster.maxHp;
  Lead(world, monster, monster.home);
  world.Tell(monster.zone, PKS_ZC_CHARACTER_HP{.instance_id = monster.id, .max_hp = monster.maxHp, .hp = monster.hp});
}

void Attack(World& world, Monster& monster, Unit& target) {
  if (world.now < monster.nextBlow) return;
  const int pace = std::max(500, monster.row.Int("BasicASPD"));
  // pace is in milliseconds, nextBlow in seconds. A BasicASPD of 1000 gives a blow every 1.4
  // seconds, and 300 is raised to 500, which gives 0.7. The client is told the pace without the
  // 1.4.
  monster.nextBlow = world.now + pace * 0.001 * 1.4;
  const auto damage = Hurt(world, target, Strike(world, monster, target));
  world.Tell(monster.zone,
             PKS_ZC_CHARACTER_ATTACK{.attacker_id = monster.id, .attack_speed = pace, .damage_list = {damage}});
  Settle(world, target, monster, damage.damage);
}

void Stroll(World& world, Monster& monster) {
  constexpr float Pasture = 2;
  // On a route the home moves along, so the leash in Think is measured from the route and not from
  // where the monster began.
  if (FollowRoute(world, monster)) monster.home = monster.Goal();
  else if (!monster.Walks(world.now) && (IsCrowded(world, monster) || world.chance.Range(1, 12) == 1))
    Lead(world, monster, RoomNear(world, monster.zone, monster.home, Pasture, &monster));
}

void Stop(World& world, Monster& monster) {
  if (!monster.Walks(world.now)) return;
  world.Place(monster, monster.zone, monster.At(world.now));
  TellStop(world, monster);
}

// Now and then a boss's skill hits all around it, even those who fight from afar.
bool StrikeAround(World& world, Monster& boss) {
  constexpr double FirstAfter = 4;
  const Row& skill = world.tables["Skill"][boss.row.Int("Skill")];
  if (boss.row.Int("IsBoss") != 1 || skill.Text("Target") != "Enemy") return false;
  // 0 means that the boss hasn't fought yet. The wait begins with its first target, not when it
  // appears.
  if (boss.nextSkill == 0) boss.nextSkill = world.now + FirstAfter;
  // Both times must have passed, so a skill never cuts into the pause after a blow.
  if (world.now < std::max(boss.nextSkill, boss.nextBlow)) return false;
  std::vector<Unit*> hit;
  for (Unit* foe : world.In(boss.zone))
    if (AreFoes(boss, *foe) && Distance(foe->At(world.now), boss.At(world.now)) < skill.Float("CastRange"))
      hit.push_back(foe);
  // With nobody in range nothing has been spent yet, and Think goes on to an ordinary attack.
  if (hit.empty()) return false;

  Stop(world, boss);
  // Attack looks at nextBlow too, so the boss strikes no ordinary blow while it casts and holds.
  boss.nextBlow = world.now + skill.Float("CastingTime") + skill.Float("HoldTime");
  boss.nextSkill = world.now + skill.Float("CoolTime");
  // NearestFoe finds somebody here, because hit isn't empty and was gathered with the same range
  // and the same test for foes.
  const Point at = boss.At(world.now), there = NearestFoe(world, boss, skill.Float("CastRange"))->At(world.now);
  // Keeps the division from being by 0 when the foe stands on the boss's very spot; the direction
  // is then 0, 0.
  const float far = std::max(0.01f, Distance(at, there));
  PKS_ZC_CHARACTER_SKILL shown{.attacker_id = boss.id,
                               .skill_id = skill.Id(),
                               .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL,
                               .PosX = at.x,
                               .PosY = at.y,
                               .HoldTime = skill.Float("HoldTime"),
                               .angleX = (there.x - at.x) / far,
                               .angleY = (there.y - at.y) / far};
  for (Unit* foe : hit)
    shown.damage_list.push_back(Hurt(world, *foe, Strike(world, boss, *foe, skill.Float("AtkParam"))));
  world.Tell(boss.zone, shown);
  // Damage i belongs to foe i. Settle waits until all have been hurt and the one message with
  // every damage is out.
  for (std::size_t i = 0; i < hit.size(); ++i) Settle(world, *hit[i], boss, shown.damage_list[i].damage);
  return true;
}

constexpr float BossArm = 3.5f;

// A boss only strikes foes close to it. On its way to an archer it would walk over others and hide them.
Unit* InReachOfBoss(World& world, const Monster& monster) {
  // For ordinary monsters this is null, so Think lets them go after their chosen target.
  return monster.row.Int("IsBoss") == 1 ? NearestFoe(world, monster, BossArm) : nullptr;
}

void Think(World& world, Monster& monster) {
  constexpr float Leash = 24, Arm = 1.6f, Shot = 8;
  // Set before the early returns below, so that each kind of monster waits 0.4 seconds until its
  // next thought.
  monster.nextThought = world.now + 0.4;
  if (monster.harmless) {
    FollowRoute(world, monster);
    return;
  }
  // A rooted monster never walks. It picks the nearest foe afresh each time and keeps no target.
  if (monster.rooted) {
    if (Unit* foe = NearestFoe(world, monster, Shot)) Attack(world, monster, *foe);
    return;
  }
  if (!monster.target)
    if (const Unit* near = Notice(world, monster)) monster.target = near->id;
  if (!monster.target) return Stroll(world, monster);
  const bool inTheOpen = monster.zone == ZoneId(monster.zone);
  // The target is kept as an id and looked up on each thought, since the unit may have left the
  // world in between.
  Unit* target = world.Find(monster.target);
  // The leash holds only in the open world. Elsewhere a monster that loses its target forgets it,
  // stays where it is and looks around again at its next thought.
  if (!target || !AreFoes(monster, *target) || (inTheOpen && Distance(monster.At(world.now), monster.home) > Leash)) {
    monster.target = 0;
    if (inTheOpen) GoHome(world, monster);
  } else if (StrikeAround(world, monster)) {
    return;
  } else if (Unit* near = InReachOfBoss(world, monster)) {
    // Attack runs only once TakePlace returns true; until then the thought is spent on getting
    // there.
    if (TakePlace(world, monster, *near, BossArm)) Attack(world, monster, *near);
  } else if (TakePlace(world, monster, *target, Arm)) {
    Attack(world, monster, *target);
  }
}

void Step(World& world) {
  for (Monster* monster : world.In<Monster>(0))
    if (monster->zone > 0 && !monster->Dead() && world.now >= monster->nextThought) Think(world, *monster);
}

void Show(Player& player) {
  World& world = *player.world;
  PKS_ZC_MONSTER_INFOList list;
  // The dead are left out, and isBorn is false, since these monsters were there before the player
  // looked.
  for (const Monster* monster : world.In<Monster>(player.zone))
    if (!monster->Dead()) list.monster_list.push_back(Describe(world, *monster, false));
  if (!list.monster_list.empty()) player.Send(list);
}

const Feature feature{{.started = FillTheWorld, .step = Step, .looks = Show}};

}  // namespace

Monster& Spawn(World& world, int id, int zone, Point at, float strength, Entrance entrance) {
  constexpr double UntilItIsThere = 0.9;  // everybody sees it appear
  const Row& row = world.tables["Monster"][id];
  // Also catches a misspelt monsterName in ZoneMonster, which reaches this point through Make as
  // id 0.
  if (!row.Id()) throw std::invalid_argument("there is no monster " + std::to_string(id));
  auto made = std::make_unique<Monster>(row);
  made->name = row.Name();
  made->level = row.Int("level");
  // strength scales only health and attack; level, odds and speed stay as in the table. Even a
  // tiny strength leaves 1 health.
  made->maxHp = made->hp = std::max(1, static_cast<int>(row.Float("PRO_MAX_HP") * strength));
  made->attack = static_cast<int>(row.Float("PRO_ATK") * strength);
  SetOdds(*made, row);
  made->speed = std::max(50, row.Int("BasicSPD"));
  made->angle = world.chance.Range(0, 359);
  made->home = at;
  made->harmless = row.Text("Race") == "Box";
  // made is empty after the move, so from here on only the reference that Add returns may be used.
  Monster& monster = world.Add(std::move(made), zone, at);
  if (entrance == Entrance::Born) {
    // Step passes over the monster until this time, so it doesn't attack while it is still
    // appearing.
    monster.nextThought = world.now + UntilItIsThere;
    world.Tell(zone, Describe(world, monster, true));
  } else {
    world.Tell(zone, PKS_ZC_MONSTER_INFOList{.monster_list = {Describe(world, monster, false)}});
  }
  return monster;
}

Unit* NearestFoe(World& world, const Unit& unit, float range) {
  Unit* nearest = nullptr;
  for (Unit* other : world.In(unit.zone)) {
    const float far = Distance(unit.At(world.now), other->At(world.now));
    // range shrinks to each foe found, so only a nearer one can replace it. At equal distance the
    // first stays, and a foe exactly at the range doesn't count.
    if (far >= range || !AreFoes(unit, *other)) continue;
    nearest = other;
    range = far;
  }
  return nearest;
}

// True means that the unit is within reach and stands still; false means that it has been sent on
// its way.
bool Approach(World& world, Unit& unit, const Unit& target, float reach) {
  const Point at = unit.At(world.now), there = target.At(world.now);
  const float distance = Distance(at, there);
  if (distance > reach) {  // up to it, not into it
    // Aims at 0.7 of the reach, so that small moves of the target don't put it out of reach again.
    // From 10 away with a reach of 1.6 the part is 0.888, which ends 1.12 from the target.
    const float part = (distance - reach * 0.7f) / distance;
    const Point before{at.x + (there.x - at.x) * part, at.y + (there.y - at.y) * part};
    // If the straight line is blocked, the target's own spot becomes the goal.
    Lead(world, unit, world.GroundOf(unit.zone).Clear(at, before) ? before : there, target.id);
    return false;
  }
  if (unit.Walks(world.now)) {
    world.Place(unit, unit.zone, at);
    TellStop(world, unit);
  }
  return true;
}

// Drops the points that are less than 1 away, then returns true as long as some are left.
bool FollowRoute(World& world, Unit& unit) {
  while (!unit.route.empty() && Distance(unit.At(world.now), unit.route.front()) < 1) unit.route.pop_front();
  if (unit.route.empty()) return false;
  // Leads only a unit that stands or heads elsewhere. Otherwise each thought would start the same
  // walk again.
  if (!unit.Walks(world.now) || Distance(unit.Goal(), unit.route.front()) > 0.1f) Lead(world, unit, unit.route.front());
  return true;
}

void ComeAgain(World& world, const Monster& fallen) {
  // Monsters that were spawned without a place, and those outside the open world, don't return.
  if (!fallen.place || fallen.zone != ZoneId(fallen.zone)) return;
  const double rest = fallen.place->Float("genTime") * 0.001;
  // Copies what it needs, because fallen may no longer exist when the time is up. A genTime of
  // 15000 means 15 seconds.
  world.After(rest, [&world, place = fallen.place, zone = fallen.zone, home = fallen.home] {
    MakeAnother(world, *place, zone, home);
  });
}

void FillPlace(World& world, const Row& place, int zone, float strength) {
  // Only fills up: with a max of 5 and three still here, two are made. HomeIn runs anew for each,
  // so it sees the homes of those just made.
  const auto here = std::ranges::count(world.In<Monster>(zone), &place, &Monster::place);
  for (auto i = here; i < place.Int("max"); ++i) Make(world, place, zone, HomeIn(world, place, zone), strength);
}

}  // namespace practice

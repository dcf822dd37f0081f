#pragma once
#include "net/messages/combat.h"
#include "practice/world.h"

namespace practice {

struct Monster final : Unit {
  Monster(const Row& p, const Row& r) : Unit(MONSTER), place(p), row(r) {}
  const Row &place, &row;  // of ZoneMonster and Monster
  Point home;
  int target = 0;  // whom it is after
  double nextThought = 0, nextBlow = 0;
};

// A blow that has hit: the life it takes, and what follows when that was the last of it.
struct Blow {
  int damage = 0;
  bool critical = false, dodged = false;
};
Blow Strike(World& world, const Unit& from, const Unit& at, float strength = 1);
PKS_ZC_DAMAGE Hurt(World& world, Unit& target, Blow blow);  // only the numbers
void Die(World& world, Monster& monster, Player* by);       // reward, and a new one after a while

void FillZone(World& world, int zone);  // with all the monsters that belong there

}  // namespace practice

#pragma once
#include "net/messages/combat.h"
#include "practice/ledger.h"

namespace practice {

struct Monster final : Unit {
  explicit Monster(const Row& r) : Unit(MONSTER), row(r) { side = -1; }
  const Row& row;              // of Monster
  const Row* place = nullptr;  // of ZoneMonster
  Point home;
  double nextSkill = 0;   // a boss's
  bool rooted = false;    // a tower: it strikes what is in its reach, and never moves
  bool harmless = false;  // a crystal, a flag or a chest; or it only runs: it never fights
};

// Its odds are those of the row, times a factor.
inline void SetOdds(Unit& unit, const Row& row, float times = 1) {
  unit.hit = static_cast<int>(row.Float("PRO_HIT") * times);
  unit.dodge = static_cast<int>(row.Float("PRO_DODGE") * times);
  unit.critical = static_cast<int>(row.Float("PRO_CRIT") * times);
  unit.tenacity = static_cast<int>(row.Float("PRO_TENACITY") * times);
}

constexpr float PlayersBody = 0.5f;  // the radius
inline float BodyOf(const Unit& unit) {
  const auto* monster = dynamic_cast<const Monster*>(&unit);
  return monster ? monster->row.Float("Radius") : PlayersBody;
}

enum class Entrance { Born, Listed };  // listed: the game takes it for one that has been there all along

// A monster by the id of its row, with the life and attack of that row times `strength`; those in the zone are told.
Monster& Spawn(World& world, int monster, int zone, Point at, float strength = 1, Entrance entrance = Entrance::Born);
void ComeAgain(World& world, const Monster& fallen);  // the open world's: after the time that its place names
void FillPlace(World& world, const Row& place, int zone, float strength = 1);  // the monsters of a row of ZoneMonster

inline bool IsWorldBoss(const Row& npc) {
  constexpr int WorldBoss = 1;
  return npc.Int("specType") == WorldBoss;
}

// What a monster carries. The game scatters a boss's gold in twenty heaps.
Amounts LootOf(const Player& victor, const Row& monster);

enum ReviveResult { Revived = 1, NotDead = 21, NoDiamondsToRevive = 25 };

// A blow that has hit: the life it takes, and what follows when that was the last of it.
struct Blow {
  int damage = 0;
  bool critical = false, dodged = false;
};
constexpr int Bystanders = -2;  // the side of those who neither strike nor are struck
// Whether both live, in one zone, on different sides. Pets and monsters leave the blows between them to the pets.
bool AreFoes(const Unit& one, const Unit& other);
Blow Strike(World& world, const Unit& from, const Unit& at, float strength = 1);
PKS_ZC_DAMAGE Hurt(World& world, Unit& target, Blow blow);  // only the numbers
// Once the blow has been shown: the target turns on its attacker, or falls; a monster pays and is gone.
void Settle(World& world, Unit& target, Unit& by, int damage);
void Heal(Player& player, int life);  // and tells those in the zone

// For units that the server moves.
Unit* NearestFoe(World& world, const Unit& unit, float range);
bool Approach(World& world, Unit& unit, const Unit& target, float reach);  // true: it stands within reach
bool FollowRoute(World& world, Unit& unit);                                // false: it has none

}  // namespace practice

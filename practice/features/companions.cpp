// Those of the company who have been summoned into a zone: they follow, fight, fall and get up again.
#include "base/text.h"
#include "net/messages/actors.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/monster.h"
#include "practice/walking.h"

namespace practice {
namespace {

constexpr float Sight = 10, Beside = 4, LeftBehind = 18;

void GetUp(World& world, Companion& who) {
  if (who.fell == 0) who.fell = world.now;
  if (who.getsUpAfter < 0 || world.now < who.fell + who.getsUpAfter) return;
  const Point at = who.follows ? who.At(world.now) : who.home;
  who.fell = 0;
  who.hp = who.maxHp;
  world.Place(who, who.zone, at);
  world.Tell(who.zone, PKS_ZC_REVIVE{.result = Revived, .instance_id = who.id, .revivePosX = at.x, .revivePosY = at.y});
  world.Tell(who.zone, PKS_ZC_CHARACTER_HP{.instance_id = who.id, .max_hp = who.maxHp, .hp = who.hp});
}

// Within reach of the foe, and beside those who stand there already rather than in them.
Point PlaceAt(World& world, const Companion& who, const Unit& foe, float reach) {
  constexpr float Elbows = 1.3f;
  const Point at = who.At(world.now), there = foe.At(world.now);
  const float radius = reach * 0.85f, straight = std::atan2(at.y - there.y, at.x - there.x);
  const auto around = [&](int steps) {
    const float angle = straight + static_cast<float>(steps) * Elbows / radius;
    return Point{there.x + radius * std::cos(angle), there.y + radius * std::sin(angle)};
  };
  const auto players = world.In<Player>(who.zone);
  for (const int steps : {0, 1, -1, 2, -2, 3, -3}) {
    const Point place = around(steps);
    const auto standsThere = [&](const Player* one) {
      return one != &who && Distance(one->Goal(), place) < Elbows * 0.9f;
    };
    if (std::ranges::none_of(players, standsThere) && world.GroundOf(who.zone).Free(place)) return place;
  }
  return around(0);
}

bool TakePlace(World& world, Companion& who, const Unit& foe, float reach) {  // true: it stands there
  if (who.Walks(world.now) && Distance(who.Goal(), foe.At(world.now)) <= reach) return false;
  if (Distance(who.At(world.now), foe.At(world.now)) <= reach) return Approach(world, who, foe, reach);
  Lead(world, who, PlaceAt(world, who, foe, reach), foe.id);
  return false;
}

// The plain blows of its job, and now and then its first skill.
void Fight(World& world, Companion& who, Unit& foe) {
  const auto blows = base::SplitInts(who.Job().Text("ATTACK"), "-");
  if (blows.empty()) return;
  const Row& plain = world.tables["Skill"][blows[0]];
  if (!TakePlace(world, who, foe, std::clamp(plain.Float("CastRange"), 2.0f, 6.0f)) || world.now < who.nextBlow) return;
  const Row& first = world.tables["Skill"][who.Job().Int("BasicSkill1")];
  const Row& skill = first.Text("Target") == "Enemy" && world.chance.Range(1, 5) == 1 ? first : plain;
  who.nextBlow = world.now + 1.2;
  const Point at = who.At(world.now), there = foe.At(world.now);
  const float far = std::max(0.01f, Distance(at, there));
  constexpr float Modesty = 0.5f;  // the player is the hero
  const auto damage = Hurt(world, foe, Strike(world, who, foe, Modesty * std::max(0.3f, skill.Float("AtkParam"))));
  world.Tell(who.zone, PKS_ZC_CHARACTER_SKILL{.attacker_id = who.id,
                                              .skill_id = skill.Id(),
                                              .damage_list = {damage},
                                              .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL,
                                              .PosX = there.x,
                                              .PosY = there.y,
                                              .HoldTime = skill.Float("HoldTime"),
                                              .angleX = (there.x - at.x) / far,
                                              .angleY = (there.y - at.y) / far});
  Settle(world, foe, who, damage.damage);
}

void Think(World& world, Companion& who) {
  who.nextThought = world.now + 0.4;
  if (who.Dead()) return GetUp(world, who);
  const Unit* leader = world.Find(who.follows);
  if (leader && leader->zone != who.zone) leader = nullptr;
  const float behind = leader ? Distance(who.At(world.now), leader->At(world.now)) : 0;
  Unit* foe = world.Find(who.target);
  if (!foe || !AreFoes(who, *foe)) foe = NearestFoe(world, who, Sight);
  if (behind > LeftBehind) foe = nullptr;
  who.target = foe ? foe->id : 0;
  if (foe) return Fight(world, who, *foe);
  if (FollowRoute(world, who) || behind <= Beside || who.Walks(world.now)) return;
  Lead(world, who, world.GroundOf(who.zone).Near(leader->to, Beside - 1, world.chance));
}

void Step(World& world) {
  for (Companion* who : world.In<Companion>(0))
    if (who->zone > 0 && world.now >= who->nextThought) Think(world, *who);
}

const Feature feature{{.step = Step}};

}  // namespace
}  // namespace practice

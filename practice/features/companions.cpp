// Those of the company who have been summoned into a zone: they follow, fight, fall and get up again.
#include "base/text.h"
#include "net/messages/actors.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/monster.h"
#include "practice/room.h"
#include "practice/skills.h"
#include "practice/walking.h"

namespace practice {
namespace {

constexpr float Sight = 10, Beside = 4, AStep = 1.5f, LeftBehind = 18;

void GetUp(World& world, Companion& who) {
  // Zero means that the fall hasn't been noted yet; the first thought after it sets the time from
  // which the wait is counted.
  if (who.fell == 0) who.fell = world.now;
  // A negative wait means staying down for good. With a fall noted at 100 and a wait of 5, it
  // rises at its first thought from 105 on.
  if (who.getsUpAfter < 0 || world.now < who.fell + who.getsUpAfter) return;
  // A follower rises where it lies, the others at home.
  const Point at = who.follows ? who.At(world.now) : who.home;
  who.fell = 0;
  who.hp = who.maxHp;
  world.Place(who, who.zone, at);
  world.Tell(who.zone, PKS_ZC_REVIVE{.result = Revived, .instance_id = who.id, .revivePosX = at.x, .revivePosY = at.y});
  world.Tell(who.zone, PKS_ZC_CHARACTER_HP{.instance_id = who.id, .max_hp = who.maxHp, .hp = who.hp});
}

// The plain blows of its job, and now and then its first skill.
void Fight(World& world, Companion& who, Unit& foe) {
  const auto blows = base::SplitInts(who.Job().Text("ATTACK"), "-");
  if (blows.empty()) return;
  const Row& plain = world.tables["Skill"][blows[0]];
  // TakePlace is asked before the clock, so the companion goes on moving into position while its
  // next blow isn't due.
  if (!TakePlace(world, who, foe, std::clamp(plain.Float("CastRange"), 2.0f, 6.0f)) || world.now < who.nextBlow) return;
  const Row& first = world.tables["Skill"][who.Job().Int("BasicSkill1")];
  const Row& skill = first.Text("Target") == "Enemy" && world.chance.Range(1, 5) == 1 ? first : plain;
  who.nextBlow = world.now + 1.2;
  const Point at = who.At(world.now), there = foe.At(world.now);
  // The lower limit prevents a division by zero when both stand on one spot. A foe 3 to the right
  // and 4 up is 5 away, which gives the direction 0.6, 0.8.
  const float far = std::max(0.01f, Distance(at, there));
  constexpr float Modesty = 0.5f;  // the player is the hero
  const auto damage = Hurt(world, foe, Strike(world, who, foe, Modesty * PlainBlowsIn(who, skill)));
  world.Tell(who.zone, PKS_ZC_CHARACTER_SKILL{.attacker_id = who.id,
                                              .skill_id = skill.Id(),
                                              .damage_list = {damage},
                                              .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL,
                                              .PosX = there.x,
                                              .PosY = there.y,
                                              .HoldTime = skill.Float("HoldTime"),
                                              .angleX = (there.x - at.x) / far,
                                              .angleY = (there.y - at.y) / far});
  // Comes after the message, so the blow is told before its consequences are dealt with.
  Settle(world, foe, who, damage.damage);
}

void Think(World& world, Companion& who) {
  // Set before the returns below, so that a thought that ends early is followed by the same pause.
  who.nextThought = world.now + 0.4;
  if (who.Dead()) return GetUp(world, who);
  const Unit* leader = world.Find(who.follows);
  // A leader in another zone counts as none: the distance stays 0 and nobody is followed.
  if (leader && leader->zone != who.zone) leader = nullptr;
  const float behind = leader ? Distance(who.At(world.now), leader->At(world.now)) : 0;
  Unit* foe = world.Find(who.target);
  if (!foe || !AreFoes(who, *foe)) foe = NearestFoe(world, who, Sight);
  if (!foe && leader) foe = NearestFoe(world, *leader, Sight);  // behind an archer it sees none itself
  // Beyond 18 the fight is given up, so the companion catches up instead of being held by foe
  // after foe.
  if (behind > LeftBehind) foe = nullptr;
  who.target = foe ? foe->id : 0;
  if (foe) return Fight(world, who, *foe);
  if (FollowRoute(world, who) || who.Walks(world.now)) return;
  // The distance can exceed Beside only if there is a leader, so the pointer needs no check. The
  // goal lies within 3 of it, inside the limit of 4, so that it needn't set out again at once.
  if (behind > Beside) Lead(world, who, RoomNear(world, who.zone, leader->to, Beside - 1, &who));
  else if (IsCrowded(world, who)) Lead(world, who, RoomNear(world, who.zone, who.to, AStep, &who));
}

void Step(World& world) {
  for (Companion* who : world.In<Companion>(0))
    if (who->zone > 0 && world.now >= who->nextThought) Think(world, *who);
}

const Feature feature{{.step = Step}};

}  // namespace
}  // namespace practice

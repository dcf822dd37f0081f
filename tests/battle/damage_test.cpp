/*
 * Checks the damage rules against exact numbers. Each case sets stats on a fresh pair of fake
 * units, pins the random draws where chance matters and compares the outcome with a fixed figure.
 * Roll has to come before the attack it is meant for, because the attack uses the draws up. The
 * test of a whole attack instead passes a given damage through the before, hit, crit and after
 * steps, and then looks at health and the log.
 */
#include "fake_host.h"

using enum NatureType;
using namespace IntegrationManager;

namespace {

// The host stands first because both references are initialised from it. The attacker becomes unit
// 1 and the target unit 2.
struct Duel {
  FakeHost host;
  FakeUnit &attacker = host.Add(Util::TYPE::PC), &target = host.Add(Util::TYPE::MONSTER);
  DamageRecord Attack(bool isSkill = false, bool canCrit = true) {
    return SCP_BATTLE_DAMAGE(&attacker, &target, isSkill, canCrit);
  }
};

}  // namespace

TEST(Damage, FollowsAttackAndDefence) {
  struct Case {
    int attack, defence, ratio, value, variance, damage;
  };
  // A defence above the attack still leaves a tenth: 100 against 1000 gives 10, plus 1. Otherwise
  // the ratio is taken off in ten-thousandths and then the value: (100 - 40) * 0.75 - 10 + 1 = 36.
  // Reductions that leave nothing end at 1.
  for (auto c : {Case{100, 1000, 0, 0, 5, 11},
                 {100, 40, 0, 0, 5, 61},
                 {100, 40, 2500, 10, 5, 36},
                 {1000, 0, 0, 0, 0, 951},
                 {1000, 0, 0, 0, 10, 1052},
                 {100, 40, 10000, 0, 5, 1},
                 {100, 40, 0, 500, 5, 1}}) {
    Duel duel;
    duel.attacker.Nature.Set(PRO_ATK, c.attack);
    duel.target.Nature.Set(PRO_DEF, c.defence);
    duel.target.Nature.Set(EFF_DDAMAGE_RATIO, c.ratio);
    duel.target.Nature.Set(EFF_DDAMAGE_VALUE, c.value);
    duel.host.Roll(0, c.variance, 100);
    EXPECT_EQ(duel.Attack().damage, c.damage) << c.attack << " " << c.defence << " " << c.variance;
  }
}

TEST(Damage, MissesByChance) {
  Duel duel;
  duel.attacker.Nature.Set(PRO_ATK, 100);
  duel.host.Roll(95, 5, 100);
  EXPECT_FALSE(duel.Attack().is_dodge);
  duel.host.Roll(96, 5, 100);
  const DamageRecord miss = duel.Attack();
  EXPECT_TRUE(miss.is_dodge);
  EXPECT_EQ(miss.damage, 0);
  EXPECT_TRUE(duel.attacker.Heard(BattleEvent::onMiss));
  EXPECT_TRUE(duel.target.Heard(BattleEvent::onDodge));
  // The miss used up its draws, so the same ones are set again.
  duel.host.Roll(96, 5, 100);
  EXPECT_EQ(duel.Attack(true).damage, 101);  // skills always land

  duel.attacker.Nature.Set(EFF_HIT_VALUE, 100);
  duel.target.Nature.Set(EFF_DODGE_VALUE, 200);
  EXPECT_DOUBLE_EQ(SCP_DODGE_RATE(&duel.attacker, &duel.target), 0.65);
}

TEST(Damage, MultipliesCriticalHits) {
  struct Case {
    int attack, multiple, damage;
    bool shown;
  };
  // The plain damage, attack + 1, is multiplied in thousandths within 1 to 3: 100 becomes 200 at
  // 2000, stays 100 at 500 and stops at 300 for 5000. The last case doubles 2 to 4 but is not
  // marked as critical.
  for (auto c : {Case{99, 2000, 200, true}, {99, 500, 100, true}, {99, 5000, 300, true}, {1, 2000, 4, false}}) {
    Duel duel;
    duel.attacker.Nature.Set(PRO_ATK, c.attack);
    duel.attacker.Nature.Set(REG_CRIT_MULTIPLE, c.multiple);
    duel.attacker.Nature.Set(EFF_CRIT_VALUE, 100);  // 80 %
    duel.host.Roll(0, 5, 80);
    const DamageRecord hit = duel.Attack();
    EXPECT_EQ(hit.damage, c.damage) << c.multiple;
    EXPECT_EQ(hit.is_critical, c.shown) << c.multiple;
    EXPECT_TRUE(duel.target.Heard(BattleEvent::onCriticaled));
    duel.host.Roll(0, 5, 81);
    EXPECT_EQ(duel.Attack().damage, c.attack + 1);
  }
  Duel weak;  // nobody without critical power hits critically, whatever the target's tenacity
  weak.target.Nature.Set(PRO_TENACITY, -50);
  EXPECT_EQ(SCP_CRITICAL_RATE(&weak.attacker, &weak.target), 0);
}

TEST(Damage, OfAWholeAttackHealsTheAttacker) {
  Duel duel;
  duel.attacker.SetHealth(500, 1000);
  duel.attacker.Nature.Set(EFF_SUCK_RATIO, 2500);
  duel.target.Time_Token = 2;
  SCP_BATTLE_ATTACK_BEFORE(&duel.attacker, &duel.target);
  // A quarter of the 101 dealt is 25, so the attacker rises from 500 to 525.
  SCP_BATTLE_HIT(&duel.attacker, &duel.target, 101);
  SCP_BATTLE_CRIT(&duel.attacker, &duel.target, 101, true);
  SCP_BATTLE_ATTACK_AFTER(&duel.attacker, &duel.target);
  EXPECT_EQ(duel.target[CAL_HP], 899);
  EXPECT_EQ(duel.attacker[CAL_HP], 525);
  EXPECT_TRUE(duel.attacker.Logged("healed 1 25 11450 154"));
  EXPECT_EQ(duel.attacker[CAL_DAMAGE], 101);
  EXPECT_EQ(duel.target.Time_Token, 0);
  duel.attacker.Nature.Set(EFF_CRIT_SUCK_RATIO, 1000);
  SCP_BATTLE_CRIT(&duel.attacker, &duel.target, 0, true);
  EXPECT_EQ(duel.attacker[CAL_HP], 535);
}

TEST(Damage, ShowsInvincibleTargetsAsBlocking) {
  Duel duel;
  duel.attacker.Nature.Set(PRO_ATK, 99);
  duel.target.isInvincible = true;
  duel.host.Roll(0, 5, 100);
  const DamageRecord hit = duel.Attack();
  EXPECT_TRUE(hit.is_block);
  // The record keeps the full 99 + 1. FakeHost::Cast is where a blocked hit becomes 0.
  EXPECT_EQ(hit.damage, 100);
}

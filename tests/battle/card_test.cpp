/*
 * Checks the cards, which are buffs that a unit gives to itself, and the wounds and bonuses that
 * their skills leave behind. A card takes its figure from a list by its level, and acts when it is
 * put on, when it is updated or when a battle event is applied to its wearer. Chance comes from
 * rolls that the tests fix in advance, and casts go through the fake host, which also records how
 * deeply they nest.
 */
#include "fake_host.h"

using enum NatureType;
using enum Util::TYPE;

namespace {

struct Wearer {
  FakeHost host;
  FakeUnit &unit = host.Add(PC), &enemy = host.Add(MONSTER);
  // The list holds the same figure for levels 1 to 10, followed by the cost as an eleventh entry.
  LiveBuff& Wear(int card, float figure, int level = 1, float cost = 2) {
    return unit.Give(card, &unit, nullptr, [&](IBuff& buff) {
      buff.LevelFirst = buff.LevelLast = level;
      buff.ParamList = List<float>(10, figure);
      buff.ParamList.push_back(cost);
    });
  }
};

}  // namespace

TEST(Cards, ChangeStats) {
  struct Case {
    const char* name;
    float figure;
    int level;
    NatureType stat;
    int change;
  };
  // Fractions are cut, as 99.9 to 99, and the attack ratio takes a figure twice: 150 gives 300,
  // where dodge gets 150. The last two rows have levels outside the list and must change nothing.
  for (auto c : {Case{"MCATK", 150, 1, EFF_ATK_RATIO, 300},
                 {"MCDODGE", 150, 1, EFF_DODGE_RATIO, 150},
                 {"MCCRIT", 99.9f, 1, EFF_CRIT_RATIO, 99},
                 {"MCATK2DEF", 50, 3, EFF_ATK_RATIO, -120},
                 {"MCATK2DEF", 50, 3, EFF_DEF_RATIO, 100},
                 {"MCDODGE2CRIT", 50, 3, EFF_DODGE_RATIO, -60},
                 {"MCPureATK2DEF", 50, 3, EFF_ATK_RATIO, 0},
                 {"MCCritMULTIPLE", 12.5f, 1, REG_CRIT_MULTIPLE, 125},
                 {"MCATKbyHP", 100, 1, PRO_ATK, 20},
                 {"MCATK", 150, 0, EFF_ATK_RATIO, 0},
                 {"MCATK", 150, 12, EFF_ATK_RATIO, 0}}) {
    Wearer w;
    LiveBuff& card = w.Wear(BuffIdOf(c.name), c.figure, c.level);
    for (int i = 0; i < 9; ++i) w.unit.Update(1);  // a card doesn't run out
    EXPECT_EQ(w.unit[c.stat], c.change) << c.name;
    w.unit.BuffRemove(card.figures);
    EXPECT_EQ(w.unit[c.stat], 0) << c.name;
  }
}

TEST(Cards, HelpWhenHealthIsLow) {
  Wearer w;
  w.unit.SetHealth(300, 1001);
  LiveBuff& card = w.Wear(9019, 100);
  w.unit.Update(1);
  EXPECT_EQ(w.unit[EFF_ATK_RATIO], 0);  // until the health changes
  // The limit is 30 %, and a maximum of 1001 puts it between 300 and 301. Going from 300 to 250
  // keeps the 200 instead of adding it again.
  for (auto [hp, ratio] : {std::pair{300, 200}, {250, 200}, {301, 0}, {10, 200}}) {
    w.unit.SetHP(hp);
    w.unit.Update(1);
    EXPECT_EQ(w.unit[EFF_ATK_RATIO], ratio) << hp;
  }
  w.unit.BuffRemove(card.figures);  // taken off while it helps
  EXPECT_EQ(w.unit[EFF_ATK_RATIO], 0);
}

TEST(Cards, CastSkillsByChance) {
  struct Case {
    int card;
    BattleEvent event;
    int roll;
    bool casts;
  };
  using enum BattleEvent;
  // A roll equal to the chance still succeeds: 50 casts and 51 doesn't. The third row has the best
  // roll but an event that this card doesn't listen to.
  for (auto c : {Case{9040, onSkillHitting, 50, true},
                 {9040, onSkillHitting, 51, false},
                 {9040, onHitting, 0, false},
                 {9023, onNormalHitting, 100, true},
                 {9046, onHitted, 21, false}}) {
    Wearer w;
    w.Wear(c.card, 1);
    w.host.Roll(c.roll, 0, 0);
    w.unit.BuffApply(c.event);
    EXPECT_EQ(w.unit.Logged(FakeUnit::Line("cast", {c.card, 0})), c.casts) << c.card << " " << c.roll;
  }
}

TEST(Cards, DoNotSetEachOtherOffForEver) {
  Wearer w;
  w.host.castsHit = true;
  for (int card : {9023, 9024, 9025, 9032, 9034, 9040, 9045}) w.Wear(card, 1);
  w.unit.Nature.Set(PRO_CRIT, 1000);
  // Enough health for the enemy to outlive fifty casts and everything they set off.
  w.enemy.SetHealth(1000000000, 1000000000);
  for (int i = 0; i < 50; ++i) w.host.Cast(w.unit, w.enemy, 111);
  // Proves that cards did set each other off; otherwise the upper bound would hold for nothing.
  EXPECT_GT(w.host.deepest, 1);
  EXPECT_LE(w.host.deepest, 4);
}

TEST(Cards, LeaveBonusesThatStack) {
  Wearer w;
  auto& bonus = w.unit.Give(90230, &w.unit, nullptr, [](IBuff& buff) { buff.ParamList = List<float>(10, 200); });
  // The stacks are changed after the bonus was given, and the next update takes them in: 3 × 200,
  // twice over for the attack ratio, makes 1200.
  bonus.figures.StackCount = 3;
  w.unit.Update(1);
  EXPECT_EQ(w.unit[EFF_ATK_RATIO], 1200);
  for (int i = 0; i < 3; ++i) w.unit.Update(1);
  EXPECT_EQ(w.unit[EFF_ATK_RATIO], 0);
  EXPECT_EQ(w.unit.Buffs(), 0);
}

TEST(Cards, LeaveWounds) {
  Wearer w;
  w.unit.Nature.Set(EFF_ATK_VALUE, 5000);  // the term is 5000 × (0 + 1) + 5000
  w.enemy.Nature.Set(EFF_DDAMAGE_VALUE, 1000);
  w.host.Cast(w.unit, w.enemy, 9032);
  ASSERT_EQ(w.enemy.Buffs(), 1);
  // The term of 10000 less the enemy's 1000. Two stacks then hurt for 2 % of 9000, which is 180.
  EXPECT_EQ(w.enemy.buffs[0]->figures.Damage, 9000);
  w.enemy.buffs[0]->figures.StackCount = 2;
  w.enemy.Update(1);
  EXPECT_TRUE(w.enemy.Logged("hurt 2 180 1 9032 90320"));  // 1 % for each stack

  w.host.Cast(w.unit, w.enemy, 9044);
  EXPECT_EQ(w.enemy.locks["skill"], 2);
}

TEST(Cards, Splash) {
  Wearer w;
  w.unit.Nature.Set(PRO_ATK, 99);
  w.host.Roll(0, 5, 100);
  EXPECT_EQ(w.host.Cast(w.unit, w.enemy, 9034, 4).damage, 500);
  w.enemy.Nature.Set(EFF_DDAMAGE_RATIO, 1);
  EXPECT_EQ(w.host.Cast(w.unit, w.enemy, 9034, 4).damage, 1);
  EXPECT_EQ(w.host.Cast(w.unit, w.enemy, 9034, 11).damage, 0);  // no such level
}

TEST(Cards, StrikeBackAndHeal) {
  Wearer w;
  w.unit.SetHealth(500, 1000);
  w.unit.SetAttackerId(MONSTER, 2);
  w.Wear(9035, 100);  // 1 % of its health
  w.unit.BuffApply(BattleEvent::onHit_After);
  // No damage was done yet, so there is nothing to strike back for.
  EXPECT_EQ(w.enemy[CAL_HP], 1000);
  w.unit.HIT_DAMAGE = 1;
  w.unit.BuffApply(BattleEvent::onHit_After);
  EXPECT_EQ(w.enemy[CAL_HP], 990);

  w.Wear(9031, 100);
  // 9031 heals 10, or 1 % of the maximum, at every third step of 0.1.
  for (int hp : {500, 500, 510, 510, 510, 520}) {
    w.unit.Update(0.1f);
    EXPECT_EQ(w.unit[CAL_HP], hp);
  }
  w.unit.Nature.Set(EFF_DODGE_VALUE, 1000);  // the term is 2000
  w.Wear(9051, 100);
  w.Wear(9050, 100);
  // This is the seventh step of 0.1, one at which 9031 doesn't heal. Both changes of 40, from 520
  // to 560 and from 990 to 950, therefore come from the two new cards.
  w.unit.Update(0.1f);
  w.unit.BuffApply(BattleEvent::onDodge);
  EXPECT_EQ(w.unit[CAL_HP], 560);
  EXPECT_EQ(w.enemy[CAL_HP], 950);
}

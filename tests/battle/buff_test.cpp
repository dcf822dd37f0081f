/*
 * Runs buffs on fake units and checks what they do to stats, health, locks, states and targets,
 * from being given to being removed. A buff gets its figures before it starts, then acts when its
 * holder is updated or when a battle event is applied to the holder. What it makes a unit do, such
 * as casting a skill, ends up in that unit's log as a line of text. Units are numbered from 1 in
 * the order in which they are added to the host, and those numbers are what the logs and TargetId
 * hold.
 */
#include "fake_host.h"

using enum NatureType;
using enum Util::TYPE;

namespace {

// One caster, number 1, and one monster that holds the buffs, number 2. The host has to stay the
// first member, since the others are made from it in the order of their declaration.
struct Buffed {
  FakeHost host;
  FakeUnit &caster = host.Add(PC), &holder = host.Add(MONSTER);
  FakeSkill& skill = host.Skill(77);
  // The figures are filled in by a callback, because the buff may use them the moment it is given:
  // stats are already changed when this returns.
  LiveBuff& Give(int buffId, const std::function<void(IBuff&)>& set = {}) {
    return holder.Give(buffId, &caster, &skill, set);
  }
  void Pass(int updates, float each = 1) {
    while (updates-- > 0) holder.Update(each);
  }
};

}  // namespace

TEST(Buffs, LastAndAreRenewed) {
  Buffed b;
  b.Give(53, [](IBuff& buff) { buff.Damage = 40; });
  b.Pass(2);
  // After a renewal the buff stands three updates of 1 and goes with the fourth. Five have passed
  // at the next check, so the 40 would be gone by then if the renewal hadn't counted.
  b.holder.buffs[0]->behaviour->ResetKeepTime();
  b.Pass(3);
  EXPECT_EQ(b.holder[PRO_DEF], 40);
  b.Pass(1);
  EXPECT_EQ(b.holder.Buffs(), 0);
  EXPECT_EQ(b.holder[PRO_DEF], 0);
  b.Give(123456);  // no such behaviour: it does nothing, for ever
  b.Pass(9);
  EXPECT_EQ(b.holder.Buffs(), 1);
}

// Each row gives one buff to a fresh unit, compares the stat while the buff lasts, and expects the
// old value back once it is removed.
TEST(Buffs, ChangeStatsAndGiveThemBack) {
  struct Case {
    const char* name;
    NatureType stat;
    int value, ratio, during;
    float damage = 0;
  };
  for (auto c : {Case{"PoJia", PRO_DEF, 300, 0, 0},
                 {"JianGong", PRO_ATK, 1005, 0, 804},
                 {"SaoSheLianShe", PRO_CRIT, 55, 0, 71},
                 {"MaBi", PRO_DEF, 100, 0, -100},
                 {"DongJie", PRO_DEF, 1000, 0, 1400},
                 {"BingJingHuJia", PRO_DEF, 500, 0, 700},
                 {"FengBu", PRO_DODGE, 100, 0, 300},
                 {"ASPD", attackSpeed, 1000, 0, 900, 100},
                 {"ASPD", attackSpeed, 1000, 2000, 1320, 100},
                 {"SPD", speed, 600, 1000, 396, 100},
                 {"DingShenReXue", PRO_ATK, 100, 1000, 156, 10},
                 {"ReXue", PRO_ATK, 100, 0, 180, 40},
                 {"ChaoFengDATK", PRO_ATK, 2000, 0, 1700, 1500},
                 {"SChaoFeng", PRO_DEF, 800, 0, 806},
                 {"SJuFeng", PRO_ATK, 999, 0, 900},
                 {"SHuiFuTX", PRO_DEF, 55, 0, 60}}) {
    Buffed b;
    // PRO_CRIT and PRO_DODGE fall through to the attack ratio. That changes nothing for them only
    // because their rows have a ratio of 0; a row with another one needs a branch of its own.
    const NatureType ratio = c.stat == PRO_DEF       ? EFF_DEF_RATIO
                             : c.stat == attackSpeed ? EFF_ATK_FREQUENCY_RATIO
                             : c.stat == speed       ? EFF_MOVING_SPEED_RATIO
                                                     : EFF_ATK_RATIO;
    // Set before the first reading, so that the value to be given back already has the ratio in
    // it.
    b.holder.Nature.Set(ratio, c.ratio);
    b.holder.Nature.Set(c.stat, c.value);
    const int before = b.holder[c.stat];
    LiveBuff& buff = b.Give(BuffIdOf(c.name), [&](IBuff& figures) { figures.Damage = c.damage; });
    EXPECT_EQ(buff.behaviour->Name, c.name);
    EXPECT_EQ(b.holder[c.stat], c.during) << c.name;
    b.holder.BuffRemove(buff.figures);
    EXPECT_EQ(b.holder[c.stat], before) << c.name;
  }
}

TEST(Buffs, OfPetsHelpTheirMasters) {
  FakeHost host;
  FakeUnit &master = host.Add(PC), &pet = host.Add(PET);
  pet.Owner = &master;
  pet.Nature.Set(PRO_ATK, 5011);
  pet.Nature.Set(PRO_MAX_HP, 2000000000);
  // The share is Param1 plus Param2 for each level above the first, in ten-thousandths: 1000 + 2 ×
  // 100 = 1200, or 12 %. Of an attack of 5011 that is 601.32, cut to 601.
  auto level3 = [](IBuff& buff) {
    buff.Param1 = 1000;
    buff.Param2 = 100;
    buff.LevelLast = 3;
  };
  LiveBuff& aura = pet.Give(5026, nullptr, nullptr, level3);
  EXPECT_EQ(master[PRO_ATK], 601);
  pet.BuffRemove(aura.figures);
  EXPECT_EQ(master[PRO_ATK], 0);
  pet.Give(5011, nullptr, nullptr, level3);
  // The master's own 1000 plus 12 % of 2000000000. Multiplying by 1200 before dividing needs 64
  // bits.
  EXPECT_EQ(master[PRO_MAX_HP], 1000 + 240000000);  // the product is larger than 32 bits
  pet.Give(5091, nullptr, nullptr, level3);
  EXPECT_EQ(pet[EFF_HIT_RATIO], 1200);
  EXPECT_EQ(pet[EFF_DODGE_RATIO], 1200);
}

TEST(Buffs, ControlTheirHolder) {
  Buffed b;
  b.holder.state = Util::CharacterState::RUN;
  LiveBuff& stun = b.Give(48);
  EXPECT_EQ(b.holder.state, Util::CharacterState::IDLE);
  EXPECT_TRUE(b.holder.Logged("stop"));
  EXPECT_EQ(b.holder.locks, (std::map<std::string, float>{{"attack", 3}, {"skill", 3}, {"move", 3}, {"item", 3}}));
  // The caster becomes a summoned unit whose master is the third one added, hence the 3 below.
  b.caster.type = DERIVE;
  b.caster.Owner = &b.host.Add(PC);
  b.holder.BuffRemove(stun.figures);
  EXPECT_EQ(b.holder.TargetId, 3);  // a summoned caster hands its enemy to its master

  b.holder.locks.clear();
  LiveBuff& fear = b.Give(156, [](IBuff& buff) { buff.Damage = 10.9f; });
  // Cleared once more, so that the locks seen next come from the renewal alone. This buff leaves
  // moving free, unlike the stun above.
  b.holder.locks.clear();
  fear.behaviour->ResetKeepTime();
  EXPECT_EQ(b.holder.locks, (std::map<std::string, float>{{"attack", 3}, {"skill", 3}, {"item", 3}}));
  b.Pass(9);
  // 10.9 counts as 10 and is taken three times before the buff ends: 1000 - 30.
  EXPECT_EQ(b.holder[CAL_HP], 970);

  b.holder.SetHealth(0, 1000);
  b.holder.locks.clear();
  b.Give(48);
  EXPECT_TRUE(b.holder.locks.empty());  // the dead are left alone
}

TEST(Buffs, SpecialControls) {
  Buffed b;
  b.Give(64, [](IBuff& buff) {
    buff.Damage = 1.2f;
    buff.Switches1 = true;
  });
  EXPECT_TRUE(b.holder.Logged("dispel 2 debuffs"));
  EXPECT_EQ(b.holder.locks["invincible"], 3);

  LiveBuff& bar = b.Give(1000);
  EXPECT_EQ(b.holder.state, Util::CharacterState::WAIT);
  // Something else has taken over from WAIT, and the end of the buff must not overwrite it.
  b.holder.state = Util::CharacterState::HIT;
  b.holder.BuffRemove(bar.figures);
  EXPECT_EQ(b.holder.state, Util::CharacterState::HIT);

  b.holder.Attacker_Id = 1;
  b.holder.BuffRemove(b.Give(155).figures);
  EXPECT_TRUE(b.caster.Logged("cast 3934 1"));

  b.Give(152, [](IBuff& buff) { buff.Damage = 30; });
  b.Pass(4);
  EXPECT_EQ(b.holder[CAL_HP], 970);  // once, at the end
}

TEST(Buffs, HurtAndHealOverTime) {
  Buffed b;
  b.skill.Id = 21340;
  b.caster.SetHealth(500, 1000);
  // 57.9 is cut to 57 for each of three ticks, and each tick gives 11 back to the caster.
  b.Give(63, [](IBuff& buff) { buff.Damage = 57.9f; });
  b.Pass(9);
  EXPECT_EQ(b.holder[CAL_HP], 1000 - 3 * 57);
  EXPECT_EQ(b.caster[CAL_HP], 500 + 3 * 11);
  EXPECT_TRUE(b.caster.Logged("healed 1 11 21340 154"));

  // There is room for 10 only: healing stops at the maximum. The second case starts from 0, where
  // healing does nothing, because it doesn't bring back the dead.
  b.holder.SetHealth(90, 100);
  b.Give(154, [](IBuff& buff) { buff.Damage = 25; });
  b.Pass(9);
  EXPECT_EQ(b.holder[CAL_HP], 100);
  b.holder.SetHealth(0, 100);
  b.Give(5904, [](IBuff& buff) { buff.Damage = 25; });
  b.Pass(9);
  EXPECT_EQ(b.holder[CAL_HP], 0);
}

TEST(Buffs, AnswerToHits) {
  Buffed b;
  b.holder.SetAttackerId(PC, 1);
  b.Give(60, [](IBuff& buff) { buff.Damage = 50; });
  b.holder.SKILL_DAMAGE = 300;
  b.holder.BuffApply(BattleEvent::onSkill_After);
  // HIT_DAMAGE was never set, so of the two events only the skill's 300 is answered, with 50.
  b.holder.BuffApply(BattleEvent::onHit_After);  // that one did no damage
  EXPECT_EQ(b.caster[CAL_HP], 950);
  b.Give(153, [](IBuff& buff) {
    buff.BuffCastSkillNum = 9;
    buff.BuffCastSkillInput = Vec2(1, 2);
  });
  b.holder.BuffApply(BattleEvent::onHit_After);
  EXPECT_TRUE(b.caster.Logged("cast 9 1"));

  b.holder.buffs.clear();
  b.holder.Nature.Set(PRO_CRIT, 10);
  b.Give(93, [](IBuff& buff) {
    buff.Split_Count = 2;
    buff.Parameter = 5;
    buff.ATK = 7;
    buff.Damage = 100;
  });
  // Three criticals stack 14 attack and 100 multiple each. The fourth ends the buff and has to
  // take back all 42 attack at once, while the 10 of PRO_CRIT set beforehand stays.
  for (int stacks = 1; stacks <= 3; ++stacks) {
    b.holder.BuffApply(BattleEvent::onCritical);
    EXPECT_EQ(b.holder[PRO_ATK], 14 * stacks);
    EXPECT_EQ(b.holder[REG_CRIT_MULTIPLE], 100 * stacks);
  }
  b.holder.BuffApply(BattleEvent::onCritical);
  EXPECT_EQ(b.holder.Buffs(), 0);
  EXPECT_EQ(b.holder[PRO_ATK], 0);
  EXPECT_EQ(b.holder[PRO_CRIT], 10);

  b.holder.SetHealth(500, 1000);
  b.Give(218, [](IBuff& buff) { buff.LevelLast = 50; });
  b.holder.BuffApply(BattleEvent::onDodge);
  EXPECT_EQ(b.holder[CAL_HP], 657);
}

TEST(Buffs, ChannelSkills) {
  struct Case {
    int buff, count;
    float tick, duration, update;
    int casts, updates;  // until it is gone
  };
  // A channel ends by its count or by its time. The first row stops after three casts with time
  // for 99; the second could cast four times, but its 0.5 runs out and leaves three. 4042 casts
  // once, when its count is reached, and not at all if time ends it first. The last two rows take
  // steps longer than a tick and still cast three times in three updates, so a long step isn't
  // made up for with extra casts.
  for (auto c : {Case{61, 3, 0.5f, 99, 0.25f, 3, 8},
                 {61, 4, 0.25f, 0.5f, 0.25f, 3, 3},
                 {4042, 3, 0.25f, 99, 0.25f, 1, 4},
                 {4042, 999, 0.5f, 1, 0.5f, 0, 3},
                 {314, 3, 0.5f, 5, 1, 3, 3},
                 {318, 3, 0.5f, 5, 1, 3, 3}}) {
    Buffed b;
    b.Give(c.buff, [&](IBuff& buff) {
      buff.Split_Count = c.count;
      buff.Split_Tick = c.tick;
      buff.DurationTime = c.duration;
      buff.BuffCastSkillNum = 5;
      buff.BuffCastSkillInput = Vec2(1, 1);
    });
    int updates = 0;
    // The limit keeps a buff that doesn't end from hanging the test; the count of 99 then fails
    // the comparison.
    while (b.holder.Buffs() && updates < 99) {
      b.Pass(1, c.update);
      ++updates;
    }
    EXPECT_EQ(updates, c.updates) << c.buff;
    EXPECT_EQ(std::count(b.caster.log.begin(), b.caster.log.end(), "cast 5 0"), c.casts) << c.buff;
  }
}

TEST(Buffs, ChannelsBreakWhenTheCasterIsMoved) {
  Buffed b;
  b.skill.KnockFlyBreakType = 1;
  auto& channel = b.Give(61, [](IBuff& buff) {
    // Count, tick and duration are far beyond two updates, so that only the move can end the
    // channel.
    buff.Split_Count = 9;
    buff.Split_Tick = 9;
    buff.DurationTime = 99;
  });
  b.caster.Position = {3, 0};  // along one axis it goes on
  b.Pass(1);
  EXPECT_FALSE(channel.removed);
  b.caster.Position = {3, 3};
  b.Pass(1);
  EXPECT_TRUE(channel.removed);

  b.skill.Id = 1115;
  b.skill.NotSkillBreakType = 1;
  b.Give(61, [](IBuff& buff) { buff.Damage = 30; });
  EXPECT_EQ(b.caster[PRO_CRIT], 30);
  EXPECT_EQ(b.caster[REG_CRIT_MULTIPLE], 500);
  // With this skill the channel lends its caster critical figures as long as it runs. Breaking it
  // from the holder's side has to take them back too.
  b.holder.isNotSkill = true;
  b.Pass(1);
  EXPECT_EQ(b.caster[PRO_CRIT], 0);
  EXPECT_EQ(b.caster[REG_CRIT_MULTIPLE], 0);
}

TEST(Buffs, DriveSummonedUnits) {
  FakeHost host;
  FakeUnit &master = host.Add(PC, 500), &unit = host.Add(DERIVE), &monster = host.Add(MONSTER);
  unit.Owner = &master;
  master.Nature.Set(PRO_MAX_HP, 1000);

  unit.Give(217, &unit);  // a vine
  // There is no enemy yet, so nothing is cast. Later the skill is cast by the master, not by the
  // unit, and uses up the unit's life.
  unit.BuffApply(BattleEvent::onAttack_After);
  EXPECT_TRUE(master.log.empty());
  unit.OnSetEnemy(MONSTER, monster.Instance_id);
  unit.Life = 5;
  unit.BuffApply(BattleEvent::onAttack_After);
  EXPECT_TRUE(master.Logged("cast 21030 3"));
  EXPECT_EQ(unit.Life, 0);
  // Without this the old buff would answer the next events together with the new one.
  unit.buffs.clear();

  unit.Give(331, &unit);  // a turret takes another target when its own is dead
  monster.state = Util::CharacterState::DEAD;
  // The new target is the fourth unit, which is the 4 in the cast below.
  unit.TempTarget = &host.Add(MONSTER);
  unit.BuffApply(BattleEvent::onAttack_After);
  EXPECT_TRUE(master.Logged("cast 2914 4"));
  unit.Update(1);
  EXPECT_TRUE(unit.isAutoAttack);
  unit.buffs.clear();

  LiveBuff& scarecrow = unit.Give(157, &unit, nullptr, [](IBuff& buff) { buff.Damage = 60; });
  unit.Update(1);
  EXPECT_EQ(monster.TargetId, unit.Instance_id);
  // The end of the scarecrow passes the monster on to the master and heals him by its Damage, from
  // 500 to 560.
  unit.BuffRemove(scarecrow.figures);
  EXPECT_EQ(monster.TargetId, master.Instance_id);
  EXPECT_EQ(master[CAL_HP], 560);

  unit.log.clear();
  unit.Give(158, &unit, nullptr, [](IBuff& buff) {  // a mine
    buff.Split_Count = 3;
    buff.Split_Tick = 0.5;
    buff.BuffCastSkillNum = 2904;
    buff.BuffCastSkillNum2 = 8;
    buff.BuffCastSkillInput = Vec2(1, 1);
  });
  for (int i = 0; i < 9; ++i) unit.Update(1);
  // The whole log is compared, so a fifth cast or one of 2904 would fail here. A count of 3 goes
  // with four casts of the second skill.
  EXPECT_EQ(unit.log, (std::vector<std::string>{"cast 8 0", "cast 8 0", "cast 8 0", "cast 8 0", "icon 2204 1"}));
}

TEST(Buffs, SummonWhenAMonsterIsNear) {
  for (bool moves : {false, true}) {
    FakeHost host;
    FakeUnit& caster = host.Add(PC);
    host.Add(MONSTER);
    caster.Give(330, &caster, nullptr, [](IBuff& buff) {
      buff.BuffCastSkillNum = 31253;
      buff.BuffCastSkillInput = Vec2(1, 1);
    });
    // The buff is used up by one update in both cases; having moved since it was given only
    // changes which skill is cast and leaves it without a target.
    if (moves) caster.Position = {1, 1};
    caster.Update(1);
    EXPECT_EQ(caster.log, moves ? (std::vector<std::string>{"cast 31251 0"})
                                : (std::vector<std::string>{"cast 31253 2", "cast 31250 2"}));
    EXPECT_EQ(caster.Buffs(), 0);
  }
}

TEST(Buffs, TauntForTheTimeLeft) {
  Buffed b;
  FakeUnit& pet = b.host.Add(PET);
  pet.Give(5903, &pet, nullptr, [](IBuff& buff) {
    buff.DurationTime = 2;
    // A tick of 5 isn't reached within the duration of 2, so the end of the buff is what has to
    // bring the second line, with the 0.
    buff.Split_Tick = 5;
  });
  for (int i = 0; i < 3; ++i) pet.Update(1);
  EXPECT_EQ(b.holder.TargetId, 3);
  EXPECT_EQ(b.holder.log, (std::vector<std::string>{"taunted 1", "taunted 0"}));
  EXPECT_EQ(pet.Buffs(), 0);
}

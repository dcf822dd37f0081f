/*
 * Runs the skill and buff rules on a fake host whose dice can be scripted, so that damage, buffs
 * and timings come out as exact numbers. A typical test builds a Fight, sets skill parameters and
 * stats, casts, and then reads the damage record, the target's buffs and locks or the log of a
 * unit. The last test gives up exact numbers for random casts among six units and compares their
 * stats before and after.
 */
#include <set>

#include "base/callback.h"
#include "fake_host.h"

using enum NatureType;
using enum Util::TYPE;

namespace {

struct Fight {
  // The host has to stay the first member: members are initialised in order, and the two
  // references below come from its Add.
  FakeHost host;
  FakeUnit &attacker = host.Add(PC, 1000000), &target = host.Add(MONSTER, 1000000);
  // A hit whose attack part is `attack`.
  DamageRecord Hit(int skill, int attack, bool critical = false, int first = 1, int last = 1) {
    attacker.Nature.Set(PRO_ATK, attack - 1);
    attacker.Nature.Set(PRO_CRIT, critical ? 100 : 0);
    // The third roll works together with PRO_CRIT: 0 against 100 makes a critical hit, 100 against
    // 0 rules it out, so chance plays no part.
    host.Roll(0, 5, critical ? 0 : 100);
    return host.Cast(attacker, target, skill, first, last);
  }
};

}  // namespace

TEST(Skills, KnowTheirIds) {
  int skills = 0, buffs = 0;
  std::set<std::string_view> skillNames, buffNames;
  // An id without a handler gives an empty name, so scanning the range counts the registered ones.
  // Several ids may share a name, which is why 285 ids yield 162 names.
  for (int id = 0; id < 100000; ++id)
    if (auto name = SkillControl::Handler(id).Name; !name.empty()) {
      ++skills;
      skillNames.insert(name);
    }
  EXPECT_EQ(skills, 285);
  EXPECT_EQ(skillNames.size(), 162u);
  FakeHost host;
  FakeUnit& unit = host.Add(PC);
  IBuff buff;
  // Filled with ones because the same probe goes through Init for each id, and a behaviour may
  // read its parameters there.
  buff.ParamList.assign(11, 1);
  for (int id = 0; id < 100000; ++id)
    if (auto name = BuffControl::Init(id, buff, &unit)->Name; !name.empty()) {
      ++buffs;
      buffNames.insert(name);
    }
  EXPECT_EQ(buffs, 198);
  EXPECT_EQ(buffNames.size(), 137u);

  const std::pair<int, const char*> names[] = {{1111, "HengSaoN"},   {1131, "HengSaoN"}, {1141, ""},
                                               {5982, "SQianKunYZ"}, {5991, ""},         {10093, "FBSkill3"},
                                               {10094, ""},          {59010, ""}};
  for (auto [id, name] : names) EXPECT_EQ(SkillControl::Handler(id).Name, name) << id;
}

TEST(Skills, HitAsHardAsTheyShould) {
  struct Case {
    int skill, attack, damage;
    int ratio = 0, value = 0, multiple = 0;  // a critical hit when there is a multiple
    int first = 1, last = 1;
  };
  // For skill 111 a ratio of 2000 takes 20 percent and the value comes off next: 1000 * 0.8 - 50 =
  // 750. The critical multiple is in thousandths and comes last, so 1500 gives 750 * 1.5 = 1125.
  // Skill 1104 follows the same order from 7806: 7806 * 0.8 - 50 = 6194.8, expected as 6195. Skill
  // 5902 adds 500 ten-thousandths per step above 1, so at 3 it is 1000 * 11000 / 10000 = 1100.
  for (auto c : {Case{111, 1000, 750, 2000, 50},
                 {111, 1000, 1125, 2000, 50, 1500},
                 {111, 1000, 500, 0, 0, 500},
                 {4021, 2000, 1500},
                 {4031, 2000, 3800, 0, 100},
                 {4011, 2000, 2500, 0, 100},
                 {4050, 2000, 6000},
                 // AtkParam 1.5, DamageParam 100
                 {1104, 1000, 7806, 0, 0, 0, 10, 10},
                 {1104, 1000, 11709, 0, 0, 1500, 10, 10},
                 {1104, 1000, 6195, 2000, 50, 0, 10, 10},
                 {22010, 1000, 15612, 0, 0, 0, 10, 10},
                 {10012, 1000, 1610, 0, 0, 0, 10, 10},
                 {10012, 1000, 1609, 0, 0, 0, 9, 10},
                 {10010, 1000, 1000},
                 // SkillParam1 10000, SkillParam2 500
                 {5902, 777, 777},
                 {5902, 1000, 1100, 0, 0, 0, 3, 3},
                 {4163, 5, 250000, 9000, 9, 0, 2500, 2501},
                 {4163, 5, 300000, 0, 0, 0, 0, 3000},
                 {5912, 1000, 1, 5000, 500},
                 {5910, 1000, 0},
                 {4010, 1000, 0},
                 {59010, 1000, 0}}) {
    Fight fight;
    FakeSkill& skill = fight.host.Skill(c.skill);
    skill.AtkParam = 1.5f;
    skill.DamageParam = 100;
    skill.SkillParam1 = 10000;
    skill.SkillParam2 = 500;
    fight.target.Nature.Set(EFF_DDAMAGE_RATIO, c.ratio);
    fight.target.Nature.Set(EFF_DDAMAGE_VALUE, c.value);
    fight.attacker.Nature.Set(REG_CRIT_MULTIPLE, c.multiple);
    const DamageRecord hit = fight.Hit(c.skill, c.attack, c.multiple > 0, c.first, c.last);
    EXPECT_EQ(hit.damage, c.damage) << c.skill << " " << c.first << " " << c.multiple;
    EXPECT_EQ(fight.target[CAL_HP], 1000000 - c.damage) << c.skill;
  }
}

TEST(Skills, KnockAndLockTheirTargets) {
  Fight fight;
  fight.Hit(113, 10);
  EXPECT_TRUE(fight.attacker.Logged("knock 2 0.3"));
  EXPECT_EQ(fight.target.KnockFlyTime, 0.15f);
  EXPECT_EQ(fight.target.locks["attack"], 0.6f);
  // Skill 114 raises the scale only if the attacker has an enemy: the first hit leaves it at 1,
  // the one after OnSetEnemy makes it 3.
  fight.attacker.ChargeSpeedScale = 1;
  fight.Hit(114, 10);
  EXPECT_EQ(fight.attacker.ChargeSpeedScale, 1);  // nobody to reach
  fight.attacker.OnSetEnemy(MONSTER, 2);
  fight.Hit(114, 10);
  EXPECT_EQ(fight.attacker.ChargeSpeedScale, 3);

  // SkillParam1 comes back as the length of the skill lock on the target, 2.5 here.
  fight.host.Skill(1204).SkillParam1 = 2.5f;
  fight.Hit(1204, 10);
  ASSERT_EQ(fight.target.Buffs(), 1);
  EXPECT_EQ(fight.target.buffs[0]->behaviour->Name, "XuanYun");
  EXPECT_EQ(fight.target.locks["skill"], 2.5f);

  // The dice force a critical hit, yet the record of this skill must not show one.
  const DamageRecord hidden = fight.Hit(2203, 1000, true);
  EXPECT_FALSE(hidden.is_critical);
}

TEST(Skills, ChannelOthers) {
  struct Case {
    int skill, cast;
    std::vector<double> times;  // of the casts
    int target = 0;
  };
  for (const auto& c : {Case{2202, 22020, {0.3, 0.6}},
                        {3232, 32020, {0.1, 0.2, 0.3, 0.4, 0.5, 0.6}, 2},
                        {1205, 12050, {1.4, 1.6}},
                        {4040, 4041, {0.2, 0.4}},
                        {4130, 4131, {0.4, 0.8}},
                        {5901, 59010, {0.1, 0.2, 0.3}, 2}}) {
    Fight fight;
    fight.host.Cast(fight.attacker, fight.target, c.skill);
    const std::string line = FakeUnit::Line("cast", {c.cast, c.target});
    std::vector<double> times;
    // Steps of a hundredth of a second until the channel's buff is gone. The limit of 1000 keeps a
    // buff that never ends from hanging the test.
    for (int frame = 1; frame < 1000 && fight.attacker.Buffs(); ++frame) {
      // Cleared each frame, so a cast is noted at the frame it happens and not again later.
      fight.attacker.log.clear();
      fight.attacker.Update(0.01f);
      if (fight.attacker.Logged(line)) times.push_back(frame * 0.01);
    }
    ASSERT_EQ(times.size(), c.times.size()) << c.skill;
    for (std::size_t i = 0; i < times.size(); ++i) EXPECT_NEAR(times[i], c.times[i], 0.07) << c.skill;
    EXPECT_EQ(fight.attacker.Buffs(), 0);
  }
}

TEST(Skills, OfPetsSupport) {
  // The figure of 720 is a share of SkillParam1: 14400 * 500 / 10000. Skill 5954 gives a fifth
  // more, 864, and a curing ratio of 5000 adds half of that, which makes 1296. For 5912 the
  // parameter arrives whole.
  struct Case {
    int skill;
    const char* buff;
    float damage;
    int ratio = 0;
  };
  // SkillParam1 14400, SkillParam2 100; the pet's critical is 500.
  for (auto c : {Case{5910, "FangYuZH", 720},
                 {5961, "SGongJiZH", 720},
                 {5904, "HuiFuTX", 720},
                 {5954, "HuiFuTX", 864},
                 {5954, "HuiFuTX", 1296, 5000},
                 {5990, "HuiFuTX", 720},
                 {5912, "ChaoFengDATK", 14400}}) {
    Fight fight;
    FakeSkill& skill = fight.host.Skill(c.skill);
    skill.SkillParam1 = 14400;
    skill.SkillParam2 = 100;
    fight.attacker.Nature.Set(PRO_CRIT, 500);
    fight.attacker.Nature.Set(EFF_CURING_RATIO, c.ratio);
    fight.host.Cast(fight.attacker, fight.target, c.skill);
    auto& buffs = fight.target.buffs;
    auto found = std::find_if(buffs.begin(), buffs.end(), [&](auto& live) { return live->figures.Key == c.buff; });
    ASSERT_NE(found, buffs.end()) << c.skill;
    EXPECT_FLOAT_EQ((*found)->figures.Damage, c.damage) << c.skill;
  }
  Fight taunt;
  taunt.attacker.Nature.Set(PRO_DEF, 1000);
  taunt.host.Roll(0, 5, 100);
  EXPECT_EQ(taunt.host.Cast(taunt.attacker, taunt.target, 5992).damage, 1370);
  EXPECT_TRUE(taunt.attacker.Logged("buff ChaoFeng"));
}

// Every skill and every buff among units that fight on; whatever they change is back in place at the end.
TEST(Skills, AllWorkTogether) {
  FakeHost host;
  host.castsHit = true;
  std::vector<FakeUnit*> units;
  std::vector<Util::Nature> before;
  for (auto kind : {PC, MONSTER, PET, DERIVE, MONSTER, PC}) {
    FakeUnit& unit = host.Add(kind, 1000000000);
    // The six units, the first included, belong to the first one, so buffs that look for an owner
    // find one.
    unit.Owner = host.units.front().get();
    for (NatureType stat :
         {PRO_ATK, PRO_DEF, PRO_HIT, PRO_DODGE, PRO_CRIT, PRO_TENACITY, REG_CRIT_MULTIPLE, speed, attackSpeed})
      unit.Nature.Set(stat, 500 + 10 * unit.Instance_id);
    for (NatureType ratio : {EFF_ATK_RATIO, EFF_MOVING_SPEED_RATIO, EFF_ATK_FREQUENCY_RATIO})
      unit.Nature.Set(ratio, 777);
    units.push_back(&unit);
    before.push_back(unit.Nature);
  }
  std::vector<int> skills, buffs;
  for (int id = 0; id < 100000; ++id)
    if (!SkillControl::Handler(id).Name.empty()) skills.push_back(id);
  IBuff probe;
  probe.ParamList.assign(11, 1);
  for (int id = 0; id < 100000; ++id) {
    const bool lowHpCard = id >= 9018 && id <= 9022;  // these keep what they gave
    if (!lowHpCard && !BuffControl::Init(id, probe, units[0])->Name.empty()) buffs.push_back(id);
  }
  // Caster and target are drawn separately, so a unit may also strike itself.
  auto any = [&] { return units[host.random.Index(0, static_cast<int>(units.size()))]; };
  auto settle = [&] {
    for (FakeUnit* unit : units) {
      // Health is refilled after each step so that damage doesn't add up, and logs are emptied so
      // that they don't grow.
      unit->SetHealth(1000000000, 1000000000);
      unit->log.clear();
      unit->events.clear();
    }
  };
  for (int round = 0; round < 2; ++round) {
    for (int id : skills) {
      FakeSkill& skill = host.Skill(id);
      skill.AtkParam = 1.2f;
      skill.DamageParam = 20;
      skill.SkillParam1 = 3;
      skill.SkillParam2 = 1;
      Guarded("cast", [&] { host.Cast(*any(), *any(), id, host.random.Range(1, 10)); });
      if (host.random.Range(0, 3) == 0) any()->Update(host.random.RangeFloat(0, 1));
      settle();
    }
    for (int id : buffs) {
      Guarded("buff", [&] {
        // The modulo ties a buff to the same skill in both rounds; with 285 skills, id 9001 takes
        // entry 166.
        any()->Give(id, any(), &host.Skill(skills[id % skills.size()]), [&](IBuff& buff) {
          buff.Damage = 55.5f;
          buff.Split_Count = 3;
          buff.Split_Tick = 0.5;
          buff.ATK = 7;
          buff.Parameter = 3;
          buff.BuffCastSkillNum = 111;
          buff.BuffCastSkillNum2 = 112;
          buff.BuffCastSkillInput = Vec2(1, 1);
          buff.LevelLast = host.random.Range(1, 10);
        });
      });
      any()->Update(host.random.RangeFloat(0, 1));
      settle();
    }
  }
  // The front is read again after each removal, since BuffRemove changes the list and an iterator
  // kept across it could dangle.
  for (FakeUnit* unit : units)
    while (unit->Buffs()) unit->BuffRemove(unit->buffs.front()->figures);
  for (std::size_t i = 0; i < units.size(); ++i)
    for (int key = 1; key <= NATURE_TYPES; ++key)
      if (key != static_cast<int>(CAL_HP) && key != static_cast<int>(CAL_DAMAGE))
        EXPECT_EQ(units[i]->Nature.GetValue(key), before[i].GetValue(key)) << "unit " << i << " stat " << key;
}

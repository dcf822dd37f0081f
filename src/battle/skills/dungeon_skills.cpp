/*
 * Gives the monsters of dungeons their attacks and adds two skills of another sort. FBAttack fixes
 * the order of a hit (roll, raw damage, finished record, knock-back) and leaves the raw damage to
 * Raw, which FBSkill overrides. ZiBao uses neither the roll nor the target's resistance, and
 * YaoPing works through a buff alone.
 */
#include <cmath>

#include "base/number.h"
#include "battle/rules/buff.h"
#include "battle/skills/families.h"
#include "battle/skills/hit.h"

namespace {

constexpr Knock Blast{0.15f, 0.3f};

class FBAttack : public DefaultSkill {
 public:
  using DefaultSkill::DefaultSkill;
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    const DamageRecord roll = RollSkill(cast, target);
    const DamageRecord record = FinishHit(roll, Raw(roll, cast), cast, target);
    KnockBack(Blast, cast, target);
    return record;
  }

 protected:
  virtual double Raw(const DamageRecord& roll, const SkillCast&) const { return roll.atkCAL_DAMAGE; }
};

class FBSkill : public FBAttack {
 public:
  using FBAttack::FBAttack;

 protected:
  double Raw(const DamageRecord& roll, const SkillCast& cast) const override {
    const double base = cast.skill->DamageParam;
    // An attack part of 200, AtkParam 1.5, DamageParam 50 and mean level 10 give 300 + 60 = 360.
    // The max matters only for a mean level below 0, where the bonus stays at DamageParam.
    return roll.atkCAL_DAMAGE * double(cast.skill->AtkParam) + std::max(base, MeanLevel(cast) + base);
  }
};

// Takes a share of the target's health, as many ten-thousandths as the skill has levels.
class ZiBao : public DefaultSkill {
 public:
  using DefaultSkill::DefaultSkill;
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    // A levelFirst of 0 is left out of the mean. Levels 200 and 301 give 250, which takes 200 from
    // a target with 8000 maximum health.
    const int level =
        cast.levelFirst == 0 ? cast.levelLast : Saturate(std::floor((double(cast.levelFirst) + cast.levelLast) * 0.5));
    return {.damage = Saturate(std::floor(level / 10000.0 * target->Nature[NatureType::PRO_MAX_HP]))};
  }
};

// A bottle against control effects.
class YaoPing : public DefaultSkill {
 public:
  using DefaultSkill::DefaultSkill;
  void Special(const SkillCast& cast) const override { cast.attacker->AddBuff("ImmuneControl", cast, nullptr); }
  void MakeBuff(IBuff& buff) const override { buff.DurationTime = buff.Skill->SkillParam1; }
};

}  // namespace

void AddDungeonSkills(SkillTable& table) {
  table[4163] = std::make_unique<ZiBao>("ZiBao");
  table[9999] = std::make_unique<YaoPing>("YaoPing");
  // Nine sets take four ids each, 10010 to 10013 up to 10090 to 10093; the three skills of a set
  // differ only in name.
  for (int set = 10010; set <= 10090; set += 10) {  // of the monsters
    table[set] = std::make_unique<FBAttack>("FBAttack");
    table[set + 1] = std::make_unique<FBSkill>("FBSkill1");
    table[set + 2] = std::make_unique<FBSkill>("FBSkill2");
    table[set + 3] = std::make_unique<FBSkill>("FBSkill3");
  }
}

/*
 * Holds the arithmetic and the movement that skills share. FinishHit makes the record a skill
 * returns, while KnockBack and SpeedUpCharge change the units themselves.
 */
#include "battle/skills/hit.h"

#include <cmath>

#include "base/number.h"

using enum NatureType;

DamageRecord FinishHit(const DamageRecord& roll, double raw, const SkillCast& cast, Unit target, double factor) {
  const auto& taken = target->Nature;
  // Raw 1000 against a ratio of 2000 and a value of 50 leaves 750. A factor of 0.5 scales the flat
  // part too and gives 375; a critical multiple of 1500 then makes 562.
  double damage = std::floor((raw * (taken[EFF_DDAMAGE_RATIO] / -10000.0 + 1) - taken[EFF_DDAMAGE_VALUE]) * factor);
  if (roll.is_critical) damage = std::floor(damage * cast.attacker->Nature[REG_CRIT_MULTIPLE] / 1000.0);
  DamageRecord record = roll;
  record.is_dodge = false;
  record.damage = Saturate(damage);
  return record;
}

void KnockBack(const Knock& knock, const SkillCast& cast, Unit target) {
  if (knock.time == 0) return;
  target->KnockFlyTime = knock.time;
  cast.attacker->KnockFly(target, knock.range);
}

void SpeedUpCharge(const SkillCast& cast) {
  IFieldObject& attacker = *cast.attacker;
  // Without such an object the scale keeps the value it had.
  if (attacker.GetNearbyFieldObject(attacker.TargetType, attacker.TargetId)) attacker.ChargeSpeedScale = 3;
}

float LevelFigure(const ISkill& skill, int level) {
  // With 100 and 20, level 1 gives 100 and level 5 gives 180.
  return static_cast<float>(level - 1) * skill.SkillParam2 + skill.SkillParam1;
}

/*
 * Works out an attack in steps: SCP_BATTLE_DAMAGE rolls hit, variance and critical and returns a
 * record, SCP_BATTLE_HIT applies a damage number, SCP_BATTLE_CRIT adds life steal for critical
 * hits, and SCP_BATTLE_ATTACK_AFTER sends the closing events. The last two read the target's
 * CAL_DAMAGE, so they need SCP_BATTLE_HIT before them. Buffs can act at each BuffApply, which
 * makes the order of reads and events part of the result.
 */
#include <algorithm>
#include <cmath>

#include "base/number.h"
#include "battle/rules/field_object.h"
#include "battle/rules/integration_manager.h"

namespace {

using enum NatureType;
using enum BattleEvent;
using Unit = Ptr<IFieldObject>;

// Life steal is shown as this skill and buff.
constexpr int SuckSkill = 11450, SuckBuff = 154;

// A stat with its bonus in ten-thousandths.
double Power(const Util::Nature& nature, NatureType value, NatureType stat, NatureType ratio) {
  return nature[value] + nature[stat] * (1 + nature[ratio] / 10000.0);
}

void Suck(Unit attacker, int damage, NatureType ratio) {
  // Multiplied in 64 bits, as damage times ratio can exceed an int. The division drops the
  // fraction: 19 damage at ratio 500 heals 0.
  const int heal = Saturate(std::int64_t{damage} * attacker->Nature[ratio] / 10000);
  attacker->AddHP(heal);
  attacker->CreatPKSAddHp(SuckSkill, attacker->Instance_id, attacker->Instance_id, heal, SuckBuff);
}

}  // namespace

namespace IntegrationManager {

void SCP_BATTLE_ATTACK_BEFORE(Unit attacker, Unit target) {
  target->BuffApply(onHit_Before);
  attacker->BuffApply(onAttack_Before);
}

// Gives the chance that the attack lands, not that it is dodged. Dodge 200 against hit 100 gives 1
// - 0.7 * 100 / 200 = 0.65, before the attacker's result bonuses.
double SCP_DODGE_RATE(Unit attacker, Unit target) {
  const double dodge = Power(target->Nature, EFF_DODGE_VALUE, PRO_DODGE, EFF_DODGE_RATIO);
  const double hit = Power(attacker->Nature, EFF_HIT_VALUE, PRO_HIT, EFF_HIT_RATIO);
  const double chance = dodge <= hit || dodge == 0 ? 0.95 : 1 - 0.7 * (dodge - hit) / dodge;
  const auto& result = attacker->Nature;
  return result[EFF_HIT_RESULT_VALUE] + chance * (1 + result[EFF_HIT_RESULT_RATIO] / 10000.0);
}

int SCP_CRITICAL_RATE(Unit attacker, Unit target) {
  const double critical = Power(attacker->Nature, EFF_CRIT_VALUE, PRO_CRIT, EFF_CRIT_RATIO);
  const double tenacity = Power(target->Nature, EFF_TENACITY_VALUE, PRO_TENACITY, EFF_TENACITY_RATIO);
  // Keeps a zero out of the division below. Critical 400 against tenacity 100 gives 80 * 300 / 400
  // = 60 before the result bonuses.
  if (critical <= 0) return 0;
  const auto& result = attacker->Nature;
  return Saturate(result[EFF_CRIT_RESULT_VALUE] +
                  (1 + result[EFF_CRIT_RESULT_RATIO] / 10000.0) * 80 * (critical - tenacity) / critical);
}

DamageRecord SCP_BATTLE_DAMAGE(Unit attacker, Unit target, bool isSkill, bool canCrit) {
  target->SetAttackerId(attacker->type, attacker->Instance_id);
  RandomSource& random = *attacker->Random;
  // Rolled even for a skill, which does not need it; leaving it out would shift the numbers that
  // later rolls get from this source.
  const int hitRoll = random.Range(0, 100);
  const double hitChance = SCP_DODGE_RATE(attacker, target);
  const int variance = random.Range(0, 10);

  const double attack = attacker->Nature[PRO_ATK];
  // A tenth of the attack is the least strength: attack 500 against defence 480 gives 50, not 20,
  // and so a base of 51.
  const double strength = std::max(attack - target->Nature[PRO_DEF], attack * 1000 / 10000.0);
  const int base = Saturate(std::trunc(strength) + 1);

  double raw = 0;
  const bool lands = isSkill || hitRoll / 100.0 <= hitChance;
  if (lands) {
    // Read before the events below, so a damage bonus that a buff adds there does not count in
    // this blow. Critical and reduction stats are read after them.
    raw = attacker->Nature[EFF_DAMAGE_VALUE] + base * (1 + attacker->Nature[EFF_DAMAGE_RATIO] / 10000.0);
    attacker->BuffApply(isSkill ? onSkillHitting : onNormalHitting);
    target->BuffApply(isSkill ? onSkillHitted : onNormalHitted);
    attacker->BuffApply(onHitting);
    target->BuffApply(onHitted);
  } else {
    attacker->BuffApply(onMiss);
    target->BuffApply(onDodge);
    attacker->DodgeCntInDungeon(attacker, target);
    target->DodgeCntInDungeon(attacker, target);
  }

  // A miss makes this roll as well.
  const int criticalRoll = random.Range(0, 100);
  const bool critical = SCP_CRITICAL_RATE(attacker, target) >= criticalRoll && canCrit;
  if (critical) {
    // Counted in thousandths: 1500 multiplies the blow by 1.5.
    const int multiple = std::clamp(attacker->Nature[REG_CRIT_MULTIPLE], 1000, 3000);
    attacker->CritCntInDungeon(attacker, target);
    target->CritCntInDungeon(attacker, target);
    attacker->BuffApply(onCritical);
    target->BuffApply(onCriticaled);
    raw = raw * multiple / 1000;
  } else if (canCrit) {
    attacker->BuffApply(onNotCritical);
    target->BuffApply(onNotCriticaled);
  }
  attacker->DamageCntInDungeon();

  const auto& taken = target->Nature;
  // A variance from 0 to 10 gives a factor from 0.95 to 1.05.
  const float factor = 1 + (variance - 5) / 100.0f;
  const double final = std::ceil(factor * (raw * (1 - taken[EFF_DDAMAGE_RATIO] / 10000.0) - taken[EFF_DDAMAGE_VALUE]));
  return {.is_block = target->isInvincible,
          .is_dodge = !lands,
          .is_critical = critical && final >= 5,
          .damage = lands ? std::max(Saturate(final), 1) : 0,
          .atkCAL_DAMAGE = Saturate(factor * static_cast<float>(base))};
}

void SCP_BATTLE_HIT(Unit attacker, Unit target, int damage) {
  target->Nature.Set(CAL_DAMAGE, damage);
  target->OnHit(attacker, damage, DamageType::Attack);
  target->Time_Token = 0;  // regeneration waits again
  if (attacker->Nature[EFF_SUCK_RATIO] >= 1) Suck(attacker, damage, EFF_SUCK_RATIO);
}

void SCP_BATTLE_CRIT(Unit attacker, Unit target, int, bool isCrit) {
  if (isCrit && attacker->Nature[EFF_CRIT_SUCK_RATIO] > 0)
    Suck(attacker, target->Nature[CAL_DAMAGE], EFF_CRIT_SUCK_RATIO);
}

void SCP_BATTLE_ATTACK_AFTER(Unit attacker, Unit target) {
  // Copied before the events, so buffs on either side find the damage of this hit in their own
  // unit.
  attacker->Nature.Set(CAL_DAMAGE, target->Nature[CAL_DAMAGE]);
  attacker->BuffApply(onAttack_After);
  target->BuffApply(onHit_After);
}

}  // namespace IntegrationManager

/*
 * Default course of a skill hit: Before announces it to the buffs of both units, Hit applies the
 * damage, and After announces the result. The damage travels between these steps in the target's
 * SKILL_DAMAGE.
 */
#include "battle/rules/default_skill.h"

#include "battle/rules/field_object.h"

void DefaultSkill::Before(const SkillCast& cast, Ptr<IFieldObject> target) const {
  cast.attacker->BuffApply(BattleEvent::onCastSkill_Before);
  target->BuffApply(BattleEvent::onSkill_Before);
}

void DefaultSkill::Hit(const SkillCast& cast, Ptr<IFieldObject> target, int damage) const {
  // The attacker may have died since the cast began; then nothing lands.
  if (cast.attacker->IsState_Dead() || !cast.attacker->IsAlive()) return;
  target->SKILL_DAMAGE = damage;
  target->OnHit(cast.attacker, damage, DamageType::Skill);
}

void DefaultSkill::After(const SkillCast& cast, Ptr<IFieldObject> target) const {
  // Copied before the buffs are notified, so that those of the attacker can read the damage done.
  cast.attacker->ATK_DAMAGE = target->SKILL_DAMAGE;
  cast.attacker->BuffApply(BattleEvent::onCastSkill_After);
  target->BuffApply(BattleEvent::onSkill_After);
}

#pragma once
#include "battle/rules/battle_types.h"
#include "battle/rules/default_skill.h"
#include "battle/rules/field_object.h"
#include "battle/rules/integration_manager.h"

// What the hits of all skills have in common. A skill rolls for damage, works out its own from the roll's attack part,
// and finishes the record with it.
using Unit = Ptr<IFieldObject>;

inline DamageRecord RollSkill(const SkillCast& cast, Unit target) {
  return IntegrationManager::SCP_BATTLE_DAMAGE(cast.attacker, target, true, true);
}

// Takes off what the target resists and multiplies a critical hit. The hit always lands, whatever the roll said. There
// is no lower limit: a strong armour leaves 0 or less.
DamageRecord FinishHit(const DamageRecord& roll, double raw, const SkillCast& cast, Unit target, double factor = 1);

// Throws the target away from the attacker.
struct Knock {
  float time = 0;  // of the flight; 0: it stays where it is
  float range = 0;
};
void KnockBack(const Knock& knock, const SkillCast& cast, Unit target);

// A charge is faster when there is a target to reach.
void SpeedUpCharge(const SkillCast& cast);

// Two levels may come in; their mean is rounded down.
inline int MeanLevel(const SkillCast& cast) { return (cast.levelFirst + cast.levelLast) / 2; }

// SkillParam1, and SkillParam2 for each level above the first.
float LevelFigure(const ISkill& skill, int level);

#pragma once
#include <optional>

#include "base/ref.h"
#include "config/vec2.h"

class IFieldObject;
struct ISkill;

namespace Util {

// What a battle unit is doing. The actors of the zone number their states differently.
enum class CharacterState : int { IDLE, RUN, ATTACK, SKILL, CHASE, RETURN, DEAD, WAIT, KNOCKFLY, HIT };

// The kind of a battle unit.
enum class TYPE : int { NONE = -1, PC, MONSTER, TRIGGER, DERIVE, PET, APC, VPC, JPC, JPCDERIVE, GOODS, ALL, FLAG };

}  // namespace Util

// What happens around a hit. Every live buff of the unit is notified.
enum class BattleEvent {
  onHit_Before,  // around a normal attack
  onAttack_Before,
  onAttack_After,
  onHit_After,
  onCastSkill_Before,  // around each hit of a skill
  onSkill_Before,
  onCastSkill_After,
  onSkill_After,
  onChangeStat,
  onChangeHp,
  onSkillHitting,  // from the damage roll; the attacker's, then the target's
  onSkillHitted,
  onNormalHitting,
  onNormalHitted,
  onHitting,
  onHitted,
  onMiss,
  onDodge,
  onCritical,
  onCriticaled,
  onNotCritical,
  onNotCriticaled,
};

enum class DamageType : int { Attack, Skill, Buff };

// What the damage roll and the skills find out about one hit.
struct DamageRecord {
  bool is_block = false;  // the target is invincible; nothing is applied
  bool is_dodge = false;
  bool is_critical = false;  // as it is shown
  int damage = 0;
  int atkCAL_DAMAGE = 0;   // the attack part before the target's reductions, for the formulas of the skills
  int pureCAL_DAMAGE = 0;  // a part that ignores defence
};

// One use of a skill, as all of its steps see it.
struct SkillCast {
  base::Ptr<IFieldObject> attacker;
  base::Ptr<ISkill> skill;
  std::optional<Vec2> input;  // the point aimed at
  int levelFirst = 1, levelLast = 1;
  double ratio = 1;
};

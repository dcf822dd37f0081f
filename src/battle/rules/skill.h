#pragma once
#include <string_view>

#include "battle/rules/battle_types.h"

struct IBuff;

// A skill as its caster has it; the host fills the figures from the row of the table "Skill".
struct ISkill {
  int Id = 0;
  float AtkParam = 0, DamageParam = 0, SkillParam1 = 0, SkillParam2 = 0;
  float Range = 0;
  int NotSkillBreakType = 0;  // 1: its channel breaks when the caster is silenced
  int KnockFlyBreakType = 0;  // 1: … when the caster is moved

  virtual ~ISkill() = default;
  virtual int GetInt(std::string_view column) const = 0;  // any other cell of the row
};

// What a skill does. One behaviour serves every cast of its skill ids, so it keeps nothing.
//
// The host calls Special once, then Before, Damage, Hit and After for each living target, and StillRun for each dead
// one. A cast that finds nobody, of a skill that needs nobody, gets StillRun and Special.
class ISkillWrapper {
 public:
  std::string_view Name;  // of the kind of skill, as in "HengSaoN"; empty for the default skill
  virtual ~ISkillWrapper() = default;
  virtual void StillRun(const SkillCast& cast) const = 0;
  virtual void Special(const SkillCast& cast) const = 0;
  virtual void Before(const SkillCast& cast, base::Ptr<IFieldObject> target) const = 0;
  virtual DamageRecord Damage(const SkillCast& cast, base::Ptr<IFieldObject> target) const = 0;
  virtual void Hit(const SkillCast& cast, base::Ptr<IFieldObject> target, int damage) const = 0;
  virtual void After(const SkillCast& cast, base::Ptr<IFieldObject> target) const = 0;
  // Sets the figures of a new buff that was added under the skill, before BuffControl::Init.
  virtual void MakeBuff(IBuff& buff) const = 0;
};

namespace SkillControl {

// The behaviour of a skill id. Ids without one of their own act as the default skill, which does no damage.
const ISkillWrapper& Handler(int skillId);

}  // namespace SkillControl

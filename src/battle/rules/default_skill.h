#pragma once
#include "battle/rules/skill.h"

// What a skill does at each point of a cast unless it says otherwise: no damage of its own, but each hit is applied and
// told to the buffs of both units.
class DefaultSkill : public ISkillWrapper {
 public:
  explicit DefaultSkill(std::string_view name = {}) { Name = name; }
  void StillRun(const SkillCast&) const override {}
  void Special(const SkillCast&) const override {}
  void Before(const SkillCast& cast, base::Ptr<IFieldObject> target) const override;
  DamageRecord Damage(const SkillCast&, base::Ptr<IFieldObject>) const override { return {}; }
  void Hit(const SkillCast& cast, base::Ptr<IFieldObject> target, int damage) const override;
  void After(const SkillCast& cast, base::Ptr<IFieldObject> target) const override;
  void MakeBuff(IBuff&) const override {}
};

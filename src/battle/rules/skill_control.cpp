/*
 * Finds the behaviour of a skill id in one table that all the families of skills fill.
 */
#include "battle/rules/cards/card_skills.h"
#include "battle/rules/default_skill.h"
#include "battle/skills/families.h"

const ISkillWrapper& SkillControl::Handler(int skillId) {
  // Built on the first call and not changed afterwards, so the returned references stay valid.
  static const SkillTable table = [] {
    SkillTable all;
    for (auto add :
         {AddBasicAttacks, AddJobSkills, AddBossSkills, AddDungeonSkills, AddPetAttacks, AddPetSupport, AddCardSkills})
      add(all);
    return all;
  }();
  static const DefaultSkill other;
  auto found = table.find(skillId);
  return found == table.end() ? other : *found->second;
}

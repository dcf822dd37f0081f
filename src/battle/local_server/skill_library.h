#pragma once
#include <string>

#include "base/ordered_map.h"
#include "battle/local_server/skill.h"

namespace local_server {

// What a player needs for a skill: a row of the table "SkillExpand".
struct SkillExpandModel {
  int SkillId = 0;
  int CostItemId = 0, CostItemNum = 0;
  int MaxLevel = 0;
  int OpenLevel = 0;  // the character's level from which it may be used
  std::string NextSkillId, JobLimit;
};

// All skills of the tables, for the whole run. The records are shared: set the level before casting one by its id.
namespace SkillLibrary {

void BindSkillData();
Ptr<Skill> GetSkill(int skillId);
Ptr<const SkillExpandModel> GetExpand(int skillId);

}  // namespace SkillLibrary

}  // namespace local_server

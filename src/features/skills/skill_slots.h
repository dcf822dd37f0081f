#pragma once
#include "player/skill_info.h"

// The skill bar: slots 0 to 4 are the buttons around the attack button, slot 5 is the medicine.
namespace PLAYER {
void UpdateBasicSkillList(const base::List<base::Shared<SkillInfo>>& skills);  // by slot; none in an empty one
base::Shared<SkillInfo> GetBasicSkillInfoBySlot(int slot);                     // none in an empty one
void SetSkillBySlot(int slot, base::Shared<SkillInfo> skill, int originID);    // in place of originID; −1: of none
}  // namespace PLAYER

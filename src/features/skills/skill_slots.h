#pragma once
#include "player/skill_info.h"

namespace PLAYER {
void UpdateBasicSkillList(const base::List<base::Shared<SkillInfo>>& skills);  // by slot; none in an empty one
base::Ref<SkillInfo> GetBasicSkillInfoBySlot(int slot);  // of the skill bar, 0 to 5; none in an empty one
}

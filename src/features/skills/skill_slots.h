#pragma once
#include "player/skill_info.h"

namespace PLAYER {
base::Ref<SkillInfo> GetBasicSkillInfoBySlot(int slot);  // of the skill bar, 0 to 5; none in an empty one
}

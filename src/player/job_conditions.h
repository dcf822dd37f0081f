#pragma once
#include <string>

#include "base/list.h"

// What the next job requires of the player. Conditions read "kind:first:second".
namespace PLAYER {

base::List<std::string> GetJobCondition();  // empty when there is no next job
bool CheckJobConditionPassed();             // its conditions of level and quest; false when it has none of level

struct JobCondition {
  int type = 0, first = 0, second = 0;
};
JobCondition ParseJobCondition(std::string_view text);
bool CheckCondition(const JobCondition& condition);  // of any of the six kinds; false for an unknown one

bool IsGetMaterialEnable();  // shortcuts to missing materials are shown

}  // namespace PLAYER

#pragma once
#include "base/date_time.h"
#include "base/ref.h"

// A skill of the player.
class SkillInfo : public base::Tracked {
 public:
  int skillID = 0;
  int Level = 0;
  base::DateTime LastTime;  // when it was last used
};

#pragma once
#include "player/skill_info.h"
#include "ui/panel.h"

// Shows a skill that the player has just reached; it opens when this closes.
class Panel_SkillUnLock : public IPanel {
 public:
  void Init(Shared<SkillInfo> skill);
};

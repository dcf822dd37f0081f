#pragma once
#include "ui/panel.h"

// The attack button and the skills around it.
class Panel_Attack : public IPanel {
 public:
  void SetAutoSkill(int slot, bool isMedicine);  // as if it was pressed
  void SetEquipSlotSkillIsCooltime(int skillID);
};

#pragma once
#include "ui/panel.h"

// The player's mounts.
class Panel_MountNew : public IPanel {
 public:
  void SetCurMount(int id);  // a row of "PetMounts"
  void ShowModel(bool isVisible);
};

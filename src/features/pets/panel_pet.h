#pragma once
#include "ui/panel.h"

// The player's battle pets.
class Panel_Pet : public IPanel {
 public:
  void Init(int tab);  // 0: the pet treasure; 1: the pets
  void PetHelpFirstUnlock();
};

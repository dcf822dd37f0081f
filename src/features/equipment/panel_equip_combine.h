#pragma once
#include "ui/panel.h"

// Combines an item out of others, and these out of others again.
class Panel_EquipCombine : public IPanel {
 public:
  int Depth = 1;    // how far down that goes
  int ItemID = 0;   // what is to be made …
  int ChildID = 0;  // … and of what
};

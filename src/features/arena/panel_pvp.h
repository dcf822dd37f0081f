#pragma once
#include "ui/panel.h"

// Both fighters' lives.
class Panel_PVP : public IPanel {
 public:
  void UpdateLife(bool target);  // or the player's
};

#pragma once
#include "ui/panel.h"

// The screen of a fight between two players.
class Panel_PVP : public IPanel {
 public:
  void UpdateLife(bool target);  // or the player's
  void Invalidate_Buff();  // its buffs are drawn anew
};

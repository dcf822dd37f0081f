#pragma once
#include "ui/panel.h"

// The HUD's root: everything that stands around the world while the player walks and fights.
class Panel_PlayerInfoSimple : public IPanel {
 public:
  void OnArenaPanelOpen();  // only the player's own portrait stays
  void Restore();
  bool Action_IsShowTime() const;  // the action menu is unfolded
  void ActionToggleClick();
};

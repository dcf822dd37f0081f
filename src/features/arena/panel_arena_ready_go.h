#pragma once
#include "ui/panel.h"

// The countdown before a fight.
class Panel_ArenaReadyGo : public IPanel {
 public:
  Callback<void()> OnFinish;  // once, at its end
};

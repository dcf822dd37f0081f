#pragma once
#include "ui/panel.h"

// Recharging, and what each VIP level gives.
class Panel_VIP : public IPanel {
 public:
  enum class State { Normal = 1, Preview, Record };
  static inline Callback<void()> OnPayFinish;  // runs once, when the screen is next closed
  void Init(State state);
  void OnPowerClick();  // what the levels give
  void ChangeLayerToUI();
  void ChangeLayerToUI_Overstory();
};

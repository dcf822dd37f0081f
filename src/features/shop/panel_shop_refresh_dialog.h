#pragma once
#include "ui/panel.h"

// About changing the goods for diamonds. No screen opens it at present: they ask with a message box.
class Panel_ShopRefreshDialog final : public IPanel {
 public:
  void OnAwake() override;

  float curPlayerCurrencyValue = 0;

  // --- nothing in the game calls this
  void Init(float curCostValue);  // the caller shows the screen
};

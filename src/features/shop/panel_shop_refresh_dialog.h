#pragma once
#include "ui/panel.h"

// About changing the goods for diamonds. No screen opens it at present: they ask with a message box.
class Panel_ShopRefreshDialog final : public IPanel {
 public:
  void Init(float curCostValue);  // the caller shows the screen
  void OnAwake() override;

  float curPlayerCurrencyValue = 0;
};

#pragma once
#include "ui/panel.h"

// A shop with a counter: its goods on the one side, the chosen one on the other.
class Panel_ShopNew : public IPanel {
 public:
  void Init(int shopID);
};

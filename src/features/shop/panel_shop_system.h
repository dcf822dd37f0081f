#pragma once
#include "ui/panel.h"

// The shop with all its departments.
class Panel_ShopSystem : public IPanel {
 public:
  void Init(int shopID);
};

// What the shop's entry on the HUD says of a sale.
class ListItem_ShopTip : public View {
 public:
  void Init(std::string_view discount);
};

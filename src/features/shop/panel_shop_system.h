#pragma once
#include "ui/money_bar.h"
#include "ui/panel.h"

class Shop;
class ShopFront;

// The shop with all its departments: their groups below, the shops of a group at the side.
//   PLAYER::OpenScreen("Panel_ShopSystem", SHOP::Camp);
class Panel_ShopSystem final : public IPanel {
 public:
  static Shared<Shop> curShop;  // that was opened last, by any shop screen
  void Init(int shopID);        // the caller shows the screen

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;

 private:
  void SwitchShopBtns();
  void OnShopBtnClick(Ptr<Object> button);
  void OnTabClick(Ptr<Object> tab);
  void OnRefreshBtnClick();

  Ref<ShopFront> m_front;
  int curShopID = 0;
  MoneyBar m_moneyBar;
};

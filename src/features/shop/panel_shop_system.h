#pragma once
#include "ui/panel.h"

class IGoods;
class Shop;
class ShopFront;

// The shop with all its departments: their groups below, the shops of a group at the side.
//   PLAYER::OpenScreen("Panel_ShopSystem", SHOP::Camp);
class Panel_ShopSystem final : public IPanel {
 public:
  static Shared<Shop> curShop;                        // the one opened last, by any shop screen
  static inline int curShopID = 0;                    // the one that this screen showed last
  void Init(int shopID);                              // the caller shows the screen
  static void ShowGoodsDetail(Shared<IGoods> goods);  // of any shop screen; what can be worn is tried on

  static bool SellsToFamily();  // its shelves are for members alone

  void OnAwake() override;
  void OnClose() override;
  void OnInvalidate() override { OnRefreshPrice(); }
  void OnRefreshPrice();

  // --- nothing in the game calls this: ShopFront::RedrawAll reaches every shop screen
  void OnRefresh();

 private:
  void ShowShop(int shopID);
  void SwitchShopBtns();
  void OnShopBtnClick(Ptr<Object> button);
  void OnTabClick(Ptr<Object> tab);
  void OnRefreshBtnClick();

  Ref<ShopFront> m_front;
};

#pragma once
#include "ui/panel.h"

class ShopFront;

// The shop that somebody keeps in town: items on the first tab, fashion on the second.
class Panel_ShopNew final : public IPanel {
 public:
  enum Tab { ItemsTab = 1, FashionTab };
  void Init(int tab);  // the caller shows the screen

  void OnAwake() override;
  void OnClose() override;

  // --- nothing in the game calls these: the shelves follow by themselves
  void OnRefresh();
  void OnRefreshPrice();

 private:
  void UpdateBtns();
  void OnToggeClick(Ptr<Object> button);
  void OnRefreshBtnClick();

  Ref<ShopFront> m_front;
  int curShopID = 0;  // the tab
};

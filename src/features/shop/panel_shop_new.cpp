/*
 * Switches one shop front between items and fashion by two tabs. Init settles the tab, opens the
 * matching shop in m_front and then sets the buttons; refreshes are passed on to the front.
 */
#include "features/shop/panel_shop_new.h"

#include "base/format.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/ui.h"

COMPONENT(Panel_ShopNew)

static bool SellsItems() { return Verification::Verify(LIMIT::Shop); }

void Panel_ShopNew::OnAwake() {
  UI::AddPanel(this);
  m_front = Child<ShopFront>("Front");
  m_front->isInTown = true;
  Clicks({{"Refresh", &Panel_ShopNew::OnRefreshBtnClick},
          {"Sprite_Toggle1", &Panel_ShopNew::OnToggeClick},
          {"Sprite_Toggle2", &Panel_ShopNew::OnToggeClick}});
}

void Panel_ShopNew::Init(int tab) {
  // A request for items falls back to fashion while the item shop is locked; UpdateBtns then hides
  // both buttons, since one tab needs no choice.
  curShopID = tab == ItemsTab && SellsItems() ? ItemsTab : FashionTab;
  m_front->Open(curShopID == ItemsTab ? SHOP::Items : SHOP::Fashion);
  UpdateBtns();
}

void Panel_ShopNew::UpdateBtns() {
  for (int tab : {ItemsTab, FashionTab}) {
    auto button = Child<Toggle>(Format("Sprite_Toggle{0}", tab));
    button->object->SetActive(SellsItems());
    button->SetSilently(tab == curShopID);
  }
}

void Panel_ShopNew::OnToggeClick(Ptr<Object> button) {
  // The last character of the button's name is its tab: "Sprite_Toggle2" gives 2, which is
  // FashionTab. Clicking the current tab only sets the toggles again, so it stays marked.
  if (int tab = button->name.back() - '0'; tab != curShopID) Init(tab);
  else UpdateBtns();
}

void Panel_ShopNew::OnRefreshBtnClick() { m_front->AskRefresh(); }

void Panel_ShopNew::OnRefresh() { m_front->OnRefresh(); }
void Panel_ShopNew::OnRefreshPrice() { m_front->OnRefreshPrice(); }
void Panel_ShopNew::OnClose() { CloseGoodsScreens(); }

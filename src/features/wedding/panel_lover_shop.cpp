/*
 * Shows two lover shops in one panel, where the chosen tab decides which of them the single
 * ShopFront opens.
 */
#include "features/wedding/panel_lover_shop.h"

#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "player/function_router.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_LoverShop)
static const PLAYER::FunctionScreen kLoverShop("Panel_LoverShop", &Panel_LoverShop::BeginWith);

void Panel_LoverShop::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"close", &Panel_LoverShop::OnButtonClose}});
  Child<TabBar>("Tabs")->chosen = Bind(this, &Panel_LoverShop::SetShop);
  UI::GetUIElement<Label>(object)["ShopTitle"]->SetText(TEXT::LABEL("WeddingShopTitle"));
}

// SetShop stores the tab in mType, so opening the panel again returns to it.
void Panel_LoverShop::OnOpen() { Child<TabBar>("Tabs")->Choose(mType); }

void Panel_LoverShop::SetShop(int type) {
  mType = type;
  // Any type other than Fashion opens Lover2.
  Child<ShopFront>("Front")->Open(type == Fashion ? SHOP::Lover1 : SHOP::Lover2);
}

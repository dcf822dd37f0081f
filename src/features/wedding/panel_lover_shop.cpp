#include "features/wedding/panel_lover_shop.h"

#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "ui/panel_resources.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_LoverShop)

void Panel_LoverShop::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"close", &Panel_LoverShop::OnButtonClose}});
  Child<TabBar>("Tabs")->chosen = Bind(this, &Panel_LoverShop::SetShop);
  UI::GetUIElement<Label>(object)["ShopTitle"]->SetText(TEXT::LABEL("WeddingShopTitle"));
}

void Panel_LoverShop::OnOpen() {
  m_leadsBack = true;
  Child<TabBar>("Tabs")->Choose(mType);
}

void Panel_LoverShop::SetShop(int type) {
  mType = type;
  Child<ShopFront>("Front")->Open(type == Fashion ? SHOP::Lover1 : SHOP::Lover2);
}

void Panel_LoverShop::OnClose() {
  if (!std::exchange(m_leadsBack, false)) return;
  UI::HidePanel<Panel_Resources>();
  if (auto previous = std::exchange(mPreviousPanel, nullptr)) previous->SetVisible(true);
}

void Panel_LoverShop::CloseAll() {
  m_leadsBack = false;  // for now: the ways to earn its currency lead back here
  SetVisible(false);
}

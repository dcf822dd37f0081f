#include "ui/panel_resources.h"

#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "features/recharge/panel_vip.h"
#include "features/shop/panel_buy_coin.h"
#include "player/currencies.h"
#include "ui/stamina_offer.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_Resources)
COMPONENT(Widget_Resources)

namespace {
Ptr<Panel_BuyCoin> BuyCoinScreen() {
  auto shop = UI::GetPanel<Panel_BuyCoin>();
  if (auto arena = UI::FindPanel("Panel_Arena"); arena && arena->IsVisible())
    shop->SetDepth(arena->GetUIPanel()->Depth() + 2);
  return shop;
}
void BuyGold() {
  auto shop = BuyCoinScreen();
  shop->Init();
  shop->SetVisible(true);
}
std::string CoinText(CurrenciesType type) { return UI::CoinFormat(PLAYER::HeldCoin(type)); }
}  // namespace

void Panel_Resources::FollowWindows() {
  Ptr<IPanel> window;
  for (const DrawPanel* drawn : DrawPanel::InOrder())
    if (auto panel = drawn->object->Get<IPanel>(); panel && panel->showsMoney && panel->IsVisible()) window = panel;
  if (!window) {
    if (auto bar = UI::FindPanel("Panel_Resources")) bar->SetVisible(false);
    return;
  }
  auto bar = UI::MadePanel("Panel_Resources");
  bar->SetVisible(true);
  bar->SetDepth(window->Depth() + 1);
  bar->GetUIPanel()->BringForward();
}

void Panel_Resources::OnAwake() {
  labels = UI::GetUIElement<Label>(object);
  Clicks({{"goldAdd", &Panel_Resources::OnAddGoldBtnClick}, {"diamondAdd", &Panel_Resources::OnAddDiamondBtnClick}});
  SetShowPosition({135, 328});
}
void Panel_Resources::OnInvalidate() {
  labels["gold"]->SetText(CoinText(CurrenciesType::GOLD));
  labels["diamond"]->SetText(CoinText(CurrenciesType::Diamond));
}
void Panel_Resources::OnAddGoldBtnClick() { BuyGold(); }
void Panel_Resources::OnAddDiamondBtnClick() {
  auto recharge = UI::GetPanel<Panel_VIP>();
  recharge->Init(Panel_VIP::State::Normal);
  recharge->SetVisible(true);
}

void Widget_Resources::OnInit() {
  labels = UI::GetUIElement<Label>(object);
  Clicks(
      {{"goldAdd", &Widget_Resources::OnAddGoldBtnClick}, {"physicalAdd", &Widget_Resources::OnAddPhysicalBtnClick}});
}
void Widget_Resources::OnInvalidate() {
  labels["gold"]->SetText(CoinText(CurrenciesType::GOLD));
  labels["diamond"]->SetText(CoinText(CurrenciesType::Diamond));
  labels["slot"]->SetText(CoinText(CurrenciesType::Physical));
}
void Widget_Resources::OnAddGoldBtnClick() { BuyGold(); }
void Widget_Resources::OnAddPhysicalBtnClick() { UI::OfferStamina(UI::StaminaBox::Exchange); }

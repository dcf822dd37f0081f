/*
 * Shows how much the player holds of each currency, in a bar that follows the windows and in a
 * widget that adds Physical. FollowWindows decides whether the bar is seen and how deep it lies.
 * Both views gather their labels once, rewrite them in OnInvalidate and answer their add buttons
 * with an offer to buy.
 */
#include "ui/panel_resources.h"

#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "player/currencies.h"
#include "ui/purchase.h"
#include "ui/stamina_offer.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_Resources)
COMPONENT(Widget_Resources)

namespace {
std::string CoinText(CurrenciesType type) { return UI::CoinFormat(PLAYER::HeldCoin(type)); }
}  // namespace

void Panel_Resources::FollowWindows() {
  Ptr<IPanel> window;
  // The loop doesn't stop at a match: each one replaces the last, so the window drawn latest wins.
  for (const DrawPanel* drawn : DrawPanel::InOrder())
    if (auto panel = drawn->object->Get<IPanel>(); panel && panel->showsMoney && panel->IsVisible()) window = panel;
  if (!window) {
    // Only looks for the bar, so none is made just to be hidden.
    if (auto bar = UI::FindPanel("Panel_Resources")) bar->SetVisible(false);
    return;
  }
  auto bar = UI::MadePanel("Panel_Resources");
  bar->SetVisible(true);
  // A window at depth 20 puts the bar at 21; the depth is worked out again on each call, as the
  // window may have changed.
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
void Panel_Resources::OnAddGoldBtnClick() { UI::OfferGold(); }
void Panel_Resources::OnAddDiamondBtnClick() { UI::OfferDiamonds(); }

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
void Widget_Resources::OnAddGoldBtnClick() { UI::OfferGold(); }
void Widget_Resources::OnAddPhysicalBtnClick() { UI::OfferStamina(UI::StaminaBox::Exchange); }

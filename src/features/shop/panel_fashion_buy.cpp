/*
 * Lets the player choose an amount of fashion coins and sends the exchange request. The buttons go
 * through SetNum, which keeps the amount in range and redraws the labels; the amount survives
 * closing, so OnOpen shows the last choice again.
 */
#include "features/shop/panel_fashion_buy.h"

#include "base/format.h"
#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/shop/exchanger.h"
#include "net/requests/shop.h"
#include "ui/elements.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(Panel_FashionBuy)

void Panel_FashionBuy::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Reduce", &Panel_FashionBuy::OnClickReduce},
          {"Add", &Panel_FashionBuy::OnClickAdd},
          {"MaxBtn", &Panel_FashionBuy::OnClickMax},
          {"Ok", &Panel_FashionBuy::OnClickOk},
          {"Cancel", &IPanel::OnButtonClose}});
}

void Panel_FashionBuy::SetNum(int coins) {
  // Reducing from 500 gives 0 and is raised back to 500; adding at 10000 stays there.
  mBuyNum = std::clamp(coins, kBatch, mMaxNum);
  UpdateNum();
}

void Panel_FashionBuy::UpdateNum() {
  auto labels = UI::GetUIElement<Label>(object);
  labels["UseNum"]->SetText(Format("{0}/{1}", mBuyNum, mMaxNum));
  labels["Price1"]->SetText(ToText(Price()));
  labels["Price2"]->SetText(ToText(mBuyNum));
}

void Panel_FashionBuy::OnClickOk() {
  SetVisible(false);
  if (UI::CheckDiamondEnough(Price())) return;
  Exchanger::SendYes(false, CurrenciesType::FashionCoin, false, nullptr);  // no earlier request gets this reply
  // The request counts batches, not coins: 1500 coins are sent as 3, at a price of 150.
  NET::GAME_REQ::Exchang(static_cast<int>(CurrenciesType::FashionCoin), false, mBuyNum / kBatch);
}

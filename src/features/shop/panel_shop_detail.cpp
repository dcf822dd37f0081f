/*
 * Shows one good with a selectable count, and handles the server's answer to buying it. Show
 * resets the view, SetCount keeps the count and the price tag in step, and Frame runs the
 * countdown for goods that have an end time. Every answer comes to OnBuySuccess, failures too,
 * which branches into success, lack of money or a plain message. Promotion goods take their own
 * path for prices and for the remaining count.
 */
#include <cmath>

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/items/drop_info_new.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/shop/panel_shop_children.h"
#include "features/shop/promotion.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "net/messages/shop.h"
#include "player/inventory.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"

COMPONENT(Panel_ShopDetail)

void Panel_ShopDetail::Created() {
  GoodsView::Created();
  Clicks({{"Buy", &Panel_ShopDetail::OnBuyBtnClick},
          {"Btn+", &Panel_ShopDetail::OnAddBtnClick},
          {"Btn-", &Panel_ShopDetail::OnSubBtnClick},
          {"Max", &Panel_ShopDetail::OnMaxBtnClick}});
}

bool Panel_ShopDetail::IsPromotion() const { return myShop->ID() == SHOP::Promotion; }

// Runs on opening and again whenever the remaining count changes, so the chosen count falls back
// to 1 in both cases.
void Panel_ShopDetail::Show() {
  const IGoods& good = *myGoods;
  auto pet = dynamic_cast<const PetInfoNew*>(&good);
  // Pets are counted by their own function; other goods by the held amount of their id.
  const int owned = pet ? PLAYER::GetHavePetNum(*pet, true) : PLAYER::HeldCount(good.ID());
  mLabels["Text"]->SetText(Format(TEXT::LABEL("HaveGoodsNum"), owned));
  Child("BuyCntRoot")->SetActive(good.Max() > 1);
  Child("Single")->SetActive(good.Max() <= 1);
  SetCount(1);

  const bool isLimited = IsPromotion() && good.Limit() >= 1;
  mLabels["LimitCnt"]->SetText(isLimited ? TEXT::LABEL("PromotionCanBuyNum") + ToText(good.LimitCnt) : "");
  mLabels["Cost1"]->SetText(IsPromotion() ? TEXT::LABEL("PriceOld") + " " + ToText(good.Price1()) : "");
  // Has to come after SetCount, which writes to the same price tag.
  if (IsPromotion()) Child<PriceTag>("Cost")->Show(good.CurrentCurrenciesType(), PLAYER::PromotionPrice(good));
  mLabels["LimitTime"]->SetText("");
  m_shownSeconds = -1;
}

// The last day of a promotion is counted down; at its end the good leaves the shelf.
void Panel_ShopDetail::Frame() {
  // Goods without an end time have no countdown and are never removed here.
  if (!myGoods || !myGoods->EndTime) return;
  const TimeSpan left = myGoods->EndTime - RefreshTimer::GetSyncTime();
  const auto seconds = static_cast<long>(std::ceil(left.TotalSeconds()));
  if (seconds <= 0) {
    myShop->RemoveGoods(myGoods->TypeId());
    Panel_ShopChildren::RefreshShop();
    Close();
  } else if (std::exchange(m_shownSeconds, seconds) != seconds) {
    // With 90000 seconds left the text gives 1 day and 1 hour; below a full day it changes to
    // hours, minutes and seconds.
    mLabels["LimitTime"]->SetText(left.Days() >= 1 ? Format(TEXT::LABEL("PromotionRestTime"), left.Days(), left.Hours())
                                                   : left.ToString("HH : mm : ss"));
  }
}

void Panel_ShopDetail::SetCount(int count) {
  // The inner max keeps the upper bound at 1 or more, since std::clamp needs bounds in order even
  // for a good whose Max is 0.
  curBuyCnt = std::clamp(count, 1, std::max(myGoods->Max(), 1));
  mLabels["BuyCnt"]->SetText(ToText(curBuyCnt));
  // Held in 64 bits so that the product with the count is computed in 64 bits too.
  const std::int64_t each = IsPromotion() ? myGoods->Price2() : myGoods->Price();
  Child<PriceTag>("Cost")->Show(myGoods->CurrentCurrenciesType(), each * curBuyCnt);
}

// Tests the price of one more before taking it. On failure the count tells the reason: below Max
// it is reported as money, at Max as the limit.
void Panel_ShopDetail::OnAddBtnClick() {
  if (myGoods->CheckCoin(curBuyCnt + 1)) SetCount(curBuyCnt + 1);
  else UI::FloatingMessage(curBuyCnt < myGoods->Max() ? "CoinNotEnough" : "ShopBuyCntMax");
}

void Panel_ShopDetail::OnMaxBtnClick() { SetCount(myGoods->GetBuyMax()); }

void Panel_ShopDetail::OnBuySuccess(const PKS_CC_CARD_BUY& m) {
  using enum PKS_CC_CARD_BUY::RESULT;
  // A full or expired good closes the view if it still shows that good. One that wasn't found
  // leaves the view open behind the message.
  switch (m.result) {
    case SUCCESS: return DoBuySuccess(m);
    case FAILED_NOTENOUGH_GOLD: return OnShortOfMoney();
    case FAILED_BUY_FULL: UI::FloatingMessage("CardBuyFull"); return CloseOver(m);
    case FAILED_TIME_OUT: UI::FloatingMessage("ItemBuyTimeOut"); return CloseOver(m);
    case FAILED_NOTFOUND_CARD: UI::MessageBox(TEXT::LABEL("GoodsNotExist")); return;
    case FAILED_INVENTORY_FULL: return;  // the handler has shown a message
  }
}

// Only promotion goods have their remaining count lowered here: 5 left and an answer of 2 leave 3.
// If the answer carries no number, the count on screen is used. The subtraction is done in 64 bits
// and saturated on the way back.
void Panel_ShopDetail::DoBuySuccess(const PKS_CC_CARD_BUY& m) {
  // By the answer: the player may have gone on to another good, or another count.
  if (auto bought = m.shopid == SHOP::Promotion ? PLAYER::PromotionShop()->GetGoods(m.card_type_id) : nullptr)
    bought->LimitCnt = Saturate(std::int64_t{bought->LimitCnt} - (m.num > 0 ? m.num : curBuyCnt));
  // Follows the lowered count, so the shelves are drawn with the new number.
  Panel_ShopChildren::RefreshShop();
  UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
  CloseOver(m);
}

// The order of the tests matters: the fashion shop offers its coins whatever the currency, then
// gold and diamonds have their own questions. In the item and promotion shops any other currency
// is taken as an item id and named in the message; elsewhere the view closes and the ways to earn
// it are shown.
void Panel_ShopDetail::OnShortOfMoney() {
  const int coin = myGoods->CurrentCurrenciesType();
  if (myShop->ID() == SHOP::Fashion) return OfferFashionCoins();
  if (coin == static_cast<int>(CurrenciesType::GOLD)) {
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_GOLD"), UI::MsgBoxCallback);
  } else if (coin == static_cast<int>(CurrenciesType::Diamond)) {
    UI::MessageBox_YesNo(TEXT::LABEL("BuyDiamond"), "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack,
                         SOUND_PATH::BuyFaild);
  } else if (myShop->ID() != SHOP::Items && !IsPromotion()) {
    Close();
    ShowWaysToEarn(myShop->CoinDropInfo());
  } else if (Row item = ItemRow(coin)) {
    UI::FloatingBox(Format(TEXT::MESSAGE("CombineNoCnt"), item.GetString("ItemName")));
  }
}

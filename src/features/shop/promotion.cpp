/*
 * Prices promotion goods and finds the best ending offer for the note on the HUD.
 * CheckShowPromotionShop makes PromotionTipShop and asks for its list; it has to come before
 * ShowPromotionShopTip, which uses that shop without a check for null.
 */
#include "features/shop/promotion.h"

#include "base/number.h"
#include "base/text.h"
#include "features/shop/shop.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/shop.h"
#include "player/limit_id.h"
#include "player/verification.h"

namespace PLAYER {

Shared<Shop> PromotionTipShop;

void CheckShowPromotionShop() {
  if (!Verification::Verify(LIMIT::Promotion)) return;
  if (!PromotionTipShop) PromotionTipShop = CreatePromotionShop();
  NET::GAME_REQ::GetShop(SHOP::Promotion);
}

int GetNeedCost(int restBuyCnt, int maxBuyCnt, std::string_view ratioStr, int basePrice) {
  if (ratioStr.empty()) return basePrice;
  const auto bought = std::int64_t{maxBuyCnt} - restBuyCnt;
  // The first step above the number bought sets the price. With 10 allowed and 4 left, 6 are
  // bought: "5:1|10:1.5" passes over 5, stops at 10 and makes 150 of a base price of 100.
  for (auto& step : Split(ratioStr, "|", EmptyParts::Drop)) {  // "purchases:factor"
    auto parts = Split(step, ":");
    if (parts.size() > 1 && ToInt(parts[0]) > bought)
      return Saturate(static_cast<double>(static_cast<float>(basePrice) * ToFloat(parts[1])));
  }
  return 0;
}

int PromotionPrice(const IGoods& good) {
  return good.Limit() < 1 ? good.Price2() : GetNeedCost(good.LimitCnt, good.Limit(), good.Ratio(), good.Price2());
}

void ShowPromotionShopTip() {
  // Marks that nothing was found; a ratio counts only when it lies below this.
  constexpr float none = 2;
  float best = none;
  for (auto& good : PromotionTipShop->Goods) {
    bool endsSoon = good->RestTime > TimeSpan() && good->RestTime < TimeSpan::FromDays(2);
    bool isLeft = good->Limit() < 1 || good->LimitCnt >= 1;
    if (endsSoon && isLeft && good->Price1() > 0)
      best = std::min(best, static_cast<float>(PromotionPrice(*good)) / static_cast<float>(good->Price1()));
  }
  if (best == none) return;
  // The ratio is given in tenths: 70 instead of 100 becomes 7.
  if (auto hud = UI::Hud()) hud->ShowShopTip(best * 10);
}

}  // namespace PLAYER

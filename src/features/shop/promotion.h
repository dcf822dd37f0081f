#pragma once
#include <string_view>

#include "base/ref.h"

class IGoods;
class Shop;

// A note on the HUD when the promotion shop sells something cheaply that soon ends.
namespace PLAYER {

extern base::Shared<Shop> PromotionTipShop;
void CheckShowPromotionShop();  // asks the server what it sells
void ShowPromotionShopTip();    // once the shop knows

// Prices that rise with each purchase: "5:1|10:1.5" is the base price up to the fifth, then half as much again.
int GetNeedCost(int restBuyCnt, int maxBuyCnt, std::string_view ratioStr, int basePrice);
int PromotionPrice(const IGoods& good);  // of the next purchase

}  // namespace PLAYER

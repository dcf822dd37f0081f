// What others already call of this feature. The file goes when the feature is there.
#include "app/daily_resets.h"
#include "base/not_built.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "features/shop/panel_shop_new.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/shop.h"

MISSING_VALUE List<std::string> Shop::timeLimitGoods;
MISSING(void, DailyReset::ShopRefreshes(int))
MISSING(void, DailyReset::PromotionGoods())
MISSING(void, Panel_ShopNew::Init(int))
MISSING(void, Panel_ShopSystem::Init(int))
MISSING(void, ListItem_ShopTip::Init(std::string_view))
MISSING(void, Shop::InitTimeLimitGift(std::string_view))
MISSING(void, Shop::ReLoad4Zero(IGoods&))
STUB Shared<Shop> PLAYER::CreatePromotionShop() {
  NOT_BUILT("PLAYER::CreatePromotionShop");
  // Each call makes a new Shop from row 15 of the ShopManager table instead of handing out a
  // shared one, so a caller that wants to keep the state of its goods must hold on to the object
  // it got.
  return Make<Shop>(DataListManager::inst.GetData("ShopManager", 15));
}
COMPONENT(ListItem_ShopTip)

// Gifts that the server offers for a while when the player has come to a certain point.
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "features/recharge/offers.h"
#include "features/shop/panel_gift_pack.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "net/messages/shop.h"
#include "notify/red_event_manager.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

List<std::string> Shop::timeLimitGoods;

static Row TriggerGift(int id) { return DataListManager::inst.GetData("Shop_TriggerGift", id); }

void Shop::InitTimeLimitGift(std::string_view str) {
  // Entries have the form id-endTime and are joined by a bar. One that is already in the list is
  // not added again, so taking in the same text twice changes nothing.
  for (auto& entry : Split(str, "|", EmptyParts::Drop))
    if (!timeLimitGoods.Contains(entry)) timeLimitGoods.push_back(entry);
}

void Shop::OpenTimeLimitGift(int id, std::string_view endTime) {
  constexpr int advertised = 28, toPetOnSale = 100;
  InitTimeLimitGift(Format("{0}-{1}", id, endTime));
  const Row row = TriggerGift(id);
  const int type = row.GetInt("TruggerType"), trigger = row.GetInt("TruggerId");
  const bool sellsItsItem = SHOP::GiftTrigger::IsPack(type);
  // The goods id depends on the type: Item uses the trigger id itself, a pack uses the row's
  // ItemsID, and the rest add 100 to the trigger, so that trigger 7 makes goods 107.
  auto good = MakeGoods(type == SHOP::GiftTrigger::Item ? trigger
                        : sellsItsItem                  ? row.GetInt("ItemsID")
                                                        : trigger + toPetOnSale);
  if (!row || !good) return;
  good->InitGoods(PLAYER::PromotionShop(), row);
  good->EndTime = DateTime::Parse(endTime);
  // RestTime is the span from RefreshTimer's time to the end, so EndTime has to be set first.
  good->RestTime = good->EndTime - RefreshTimer::GetSyncTime();
  if (row.Get("IsPop") == "TRUE") {
    // A pop-up gift shows its own offer and never gets to the general panel, which is kept for
    // gift 28 when it sells its item and gifts are enabled.
    GiftOffer::Show(good);
  } else if (sellsItsItem && id == advertised && CFG::IsGiftEnable()) {
    UI::GetPanel<Panel_Popup>()->Init("4");
    UI::SetVisiblePanel<Panel_Popup>(true);
  }
}

namespace NET::GAME_RES {

void OnAddGiftShop(const PKS_ZC_ADD_GIFT_SHOP& m) {
  Shop::OpenTimeLimitGift(m.Id, m.EndTime);
  RedEventManager::Raise(RedEvent::Shop);
}

}  // namespace NET::GAME_RES

// A gift without a limit stays on the shelf unless it came as a pop-up.
static void OnGiftBought(int id) {
  auto shop = PLAYER::PromotionShop();
  auto good = shop->GetGoods(id);
  const bool isLimited = good && good->LimitCnt >= 1;
  if (isLimited) --good->LimitCnt;
  auto& entries = Shop::timeLimitGoods;
  // The dash belongs to the search text: gift 2 looks for "2-" and so does not hit an entry that
  // begins with "28-".
  auto entry = std::ranges::find_if(entries, [&](auto& e) { return e.starts_with(Format("{0}-", id)); });
  if (entry == entries.end() || (!isLimited && TriggerGift(id).Get("IsPop") != "TRUE")) return;
  entries.erase(entry);
  shop->RemoveGoods(id);
}

void Shop::OnBuyGiftShop(const PKS_ZC_BUY_GIFT_SHOP& msg) {
  using enum PKS_ZC_BUY_GIFT_SHOP::RESULT;
  if (msg.Result == Success) {
    // The count and the shelf are brought up to date before the offer and the shop screens are
    // told, because those redraw from them.
    OnGiftBought(msg.Id);
    if (auto offer = UI::GetPanelExist<Panel_GiftPack>()) offer->OnBought(msg.Id);
    UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
    ShopFront::RedrawAll();
    RedEventManager::Raise(RedEvent::Shop);
    return;
  }
  // Only a lack of diamonds leads on to paying; other failures share one message.
  if (msg.Result == FAIL_NO_DIAMOND) UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", UI::PayBoxCallBack);
  else UI::FloatingMessage("BuyCntNotEnough");
}

namespace NET::GAME_RES {

void OnBuyGiftShop(const PKS_ZC_BUY_GIFT_SHOP& m) { Shop::OnBuyGiftShop(m); }

}  // namespace NET::GAME_RES

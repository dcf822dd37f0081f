// The lists of the shops, and the answer to a purchase.
#include "features/camps/camp_manager.h"
#include "features/shop/promotion.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "features/wedding/panel_lover_shop.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/shop.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::GAME_RES {

void OnOpenShop(const PKS_ZC_OPEN_SHOP& m) {
  // The reply finds its shop by type; when GetShop gives none, the list is dropped.
  if (auto shop = PLAYER::GetShop(m.shop_type)) shop->ResRefresh(m);
}

void OnGetShop(const PKS_ZC_GET_SHOP& m) {
  if (!PLAYER::PromotionTipShop) return;
  // The shop takes in the reply before the tip is shown, so the tip can draw on the goods just
  // received.
  PLAYER::PromotionTipShop->ResRefresh(m);
  PLAYER::ShowPromotionShopTip();
}

}  // namespace NET::GAME_RES

static void TakeBoughtItems(const PKS_CC_CARD_BUY& m) {
  for (auto& item : m.itemsadd) Guarded("bought item", [&] { PLAYER::AddCard(item); });
  // Only a purchase that adds cards can bring up the full-pack notice; one that merely updates
  // cards the player already holds skips the volume check.
  if (!m.itemsadd.empty() && !PLAYER::CheckPackageVolume(static_cast<int>(m.itemsadd.size())))
    UI::FloatingMessage("PackFullBuy");
  // Updates are matched by uid, and one whose card is not found is skipped. Both loops run before
  // the redraws below, so the screens see the bag as it is after the purchase.
  for (auto& item : m.itemsupdate)
    if (auto card = PLAYER::GetCardByUID(item.uid)) card->BindMsg(item);
  if (auto bag = UI::FindPanel("Panel_PackageNew")) bag->Invalidate();
  ShopFront::RedrawAll();
  CampManager::UpdateCurCamp();
  if (auto hud = UI::Hud(); hud && hud->action) hud->action->CheckCharEvent();
}

namespace NET::GAME_RES {

void OnItemBuy(const PKS_CC_CARD_BUY& m) {
  using enum PKS_CC_CARD_BUY::RESULT;
  UI::ReleaseWait();
  if (m.result == SUCCESS) TakeBoughtItems(m);
  else if (m.result == FAILED_NOTFOUND_CARD) UI::MessageBox("NOTFOUND_CARD");
  else if (m.result == FAILED_INVENTORY_FULL) UI::MessageBox("NOTENOUGH_INVENTORY_BUY");
  auto shop = PLAYER::GetShop(m.shopid);
  // The good is handed the reply whatever the result, so failures reach it too. Either lookup may
  // come back null, and then nobody is told.
  if (auto good = shop ? shop->FindGoods(m.card_type_id) : nullptr) good->ResBuy(m);
  // Last: requesting the list again begins another wait.
  if (m.result == FAILED_TIME_OUT) ShopFront::ListAll();
  if (m.result == SUCCESS && UI::IsPanelVisible<Panel_LoverShop>()) UI::GetPanel<Panel_LoverShop>()->Refresh();
}

}  // namespace NET::GAME_RES

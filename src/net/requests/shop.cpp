/*
 * Sends the requests for shops, currency exchange, and buying and selling cards. BuyCard and
 * SellCard move a callback into Send; the others send their message alone.
 */
#include "net/requests/shop.h"

#include "net/messages/items.h"
#include "net/messages/shop.h"
#include "net/net.h"

namespace NET::GAME_REQ {

// Shares its message with RefreshShop; the flag shoudongRefresh alone tells the two apart, false
// here and true there.
void OpenShop(int ShopType) { Send(PKS_CZ_OPEN_SHOP{.shop_type = ShopType, .shoudongRefresh = false}); }
void RefreshShop(int shopID) { Send(PKS_CZ_OPEN_SHOP{.shop_type = shopID, .shoudongRefresh = true}); }
void GetShop(int ShopType) { Send(PKS_CZ_GET_SHOP{.shop_type = ShopType}); }
void Exchang(int type, bool isseries, int num) {
  Send(PKS_CZ_EXCHANGE{.currenciesType = type, .series = isseries, .num = num});
}
void Request_BuyGiftShop(int id) { Send(PKS_CZ_BUY_GIFT_SHOP{.Id = id}); }
void BuyCard(int card_type_id, int buynum, int shopid, Callback_Request callback) {
  Send(PKS_CC_CARD_BUY{.card_type_id = card_type_id, .num = buynum, .shopid = shopid}, std::move(callback));
}
// The uid is an int here, while ItemSell takes a list of 64-bit uids.
void SellCard(int card_uid, int sellnum, Callback_Request callback) {
  Send(PKS_CC_CARD_SELL{.card_uid = card_uid, .sellnum = sellnum}, std::move(callback));
}

}  // namespace NET::GAME_REQ

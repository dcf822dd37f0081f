#pragma once
#include "net/net.h"

// Shops and exchange.
namespace NET::GAME_REQ {

void OpenShop(int ShopType);
void RefreshShop(int shopID);
void GetShop(int ShopType);
void Exchang(int type, bool isseries, int num);
void Request_BuyGiftShop(int id);
void BuyCard(int card_type_id, int buynum, int shopid, Callback_Request callback = {});

// --- nothing in the game calls this
void SellCard(int card_uid, int sellnum, Callback_Request callback = {});

}  // namespace NET::GAME_REQ

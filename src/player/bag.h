#pragma once
#include <cstdint>
#include <string>

#include "player/inventory.h"
#include "player/item_replies.h"

struct PKS_ZC_ADD_INVENTORY_COUNT;
namespace engine {
class Sprite;
}
namespace Share {
class PetInfo;
}

// The bag as its screens show it, its room, and questions about all items in it.
namespace PLAYER {

using CardList = base::List<base::Shared<CardInfo>>;

// By CardInfo::Type, without worn pieces, except for fashion: there they come first. Call InitPackage before reading
// this or the lists below.
extern base::OrderedMap<int, CardList> cardDic;
void InitPackage();

CardList DecomposableList();
CardList ComposableList();
CardList ComposableList(bool isJewel);
CardList SellList();
bool IsPlainPiece(const Share::CardInfo& card);  // and no better than what is worn
CardList GetSellEquip();                         // what hardly anybody wants to keep
base::List<std::uint64_t> GetRecommendList();    // better than what is worn
int GetTreasureCount();                          // treasure maps
base::Shared<CardInfo> GetTreasure();            // the first one that the player may use

// --- room: a stack takes one place; what is worn and fashion take none
int PackCntMax();
int GetPackgeItemCnt();
bool CheckPackageVolume(int count);  // `count` more fit
bool IsRestPackageEnough(const CardInfo& target);
bool CanBuyPack();
int PackNeedCert();  // certificates for more room …
int PackCertCnt();   // … that the player has …
int NeedDiamond();   // … and diamonds in place of the missing ones; 0 or less when there are enough
void PackBuy(ReplyTo<PKS_ZC_ADD_INVENTORY_COUNT> done);
void OnPackBuy(const PKS_ZC_ADD_INVENTORY_COUNT& m);

// --- replies to requests about items, once the bag is up to date
void Sell(const CardList& cards, ReplyTo<PKS_ZC_CARD_REMOVE> done);  // several at once; clear curCard first
void OnSell(const PKS_ZC_CARD_REMOVE& m);
void OnSellAll(const PKS_ZC_CARD_REMOVE& m);
void OnEquip(const PKS_ZC_CARD_EQUIP& m);
void OnUnequip(const PKS_ZC_CARD_UNEQUIP& m);
void OnAssembly(const PKS_ZC_EQUIP_MOSAIC& m);
void OnDisassembly(const PKS_ZC_EQUIP_EXCISE& m);
void OnPunch(const PKS_ZC_EQUIP_PUNCH& m);

// --- the frame around an icon, by quality
std::string UpdateItemEdge(const CardInfo& card);  // "" without one
void UpdateItemEdge(base::Ptr<engine::Sprite> frame, const CardInfo& card);
void UpdateItemEdge(base::Ptr<engine::Sprite> frame, const Share::PetInfo& pet);

// --- nothing in the game calls this
void SortList(CardList& list);

}  // namespace PLAYER

#pragma once
#include <cstdint>

#include "base/list.h"

namespace Share {
class CardInfo;
}

// The bag.
namespace NET::GAME_REQ {

void ItemUse(std::uint64_t uid, int num, int useType);
void ItemSell(const base::List<std::uint64_t>& uid_list);
void Request_PackBuy();
void Request_ItemCombine(int itemID, int combineNum);
void Request_ItemRandomCombine(int itemID, int combineNum, int combineType);
void Request_ItemConvert(int itemID, int convertNum);
void Request_ItemForge(int itemID, int combineNum);
void Request_ItemDecompose(std::uint64_t uid, int num);

// False, and a note for the player, when the character's level is too low for the item.
bool CheckItemLevel(const Share::CardInfo& item);

}  // namespace NET::GAME_REQ

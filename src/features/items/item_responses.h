#pragma once
#include <string_view>

#include "base/list.h"

struct PKS_ZC_ITEM;
namespace Share {
class CardInfo;
}

// What the handlers of item messages share with others.
namespace NET::GAME_RES {

struct ItemInfo {
  base::List<int> ids, nums;  // each reward once: currencies first, then items
  int addCnt = 0;             // places that they take in the bag
};
ItemInfo GetItemInfo(const base::List<int>& inIds, const base::List<int>& inNums);
bool IsRedPacket(const PKS_ZC_ITEM& item);
void CheckShowMsg(const Share::CardInfo& card);  // a line in the chat: the player has got it
void CheckShowMsg(std::string_view name, int count);

}  // namespace NET::GAME_RES

/*
 * Turns actions on the player's items into PKS_CZ_ messages and sends them. ItemUse looks the item
 * up and checks its level before it sends; the other requests pass their values straight on, so
 * what is valid must be settled by the caller or the server.
 */
#include "net/requests/items.h"

#include "config/text.h"
#include "features/quests/treasure.h"
#include "net/messages/items.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/notices.h"

namespace NET::GAME_REQ {

// An equal level is enough: with a levelLimit of 30, level 30 passes, while 29 shows a box with
// "30" followed by the message text.
bool CheckItemLevel(const Share::CardInfo& item) {
  const auto hero = PLAYER::CurrentActorInfo();
  if (!hero) return false;  // the player has logged out while an offer was counting down
  if (hero->level >= item.levelLimit) return true;
  UI::FloatingBox(std::to_string(item.levelLimit) + TEXT::MESSAGE("ItemLevelLimit"));
  return false;
}

// A uid that finds no item ends this silently. ReadTreasureMap comes after both tests, so a
// refused item never reaches it.
void ItemUse(std::uint64_t uid, int num, int useType) {
  auto item = PLAYER::GetCardByUID(uid);
  if (!item || !CheckItemLevel(*item)) return;
  ReadTreasureMap(*item);
  Send(PKS_CZ_ITEM_USE{.Uid = uid, .Num = num, .UseType = useType});
}
void ItemSell(const List<std::uint64_t>& uid_list) { Send(PKS_CZ_ITEM_SELL{.Uids = uid_list}); }
// Reads the id straight from the actor's info, so there must be a current actor when this is
// called.
void Request_PackBuy() { Send(PKS_CZ_ADD_INVENTORY_COUNT{.InstanceId = PLAYER::CurrentActorInfo()->id}); }
void Request_ItemCombine(int itemID, int combineNum) {
  Send(PKS_CZ_ITEM_COMBIN{.TypeId = itemID, .Number = combineNum});
}
void Request_ItemRandomCombine(int itemID, int combineNum, int combineType) {
  Send(PKS_CZ_ITEM_RANDOM_COMBIN{.TypeId = itemID, .Number = combineNum, .CombinType = combineType});
}
void Request_ItemConvert(int itemID, int convertNum) {
  Send(PKS_CZ_ITEM_CONVERSION{.TypeId = itemID, .Number = convertNum});
}
void Request_ItemForge(int itemID, int combineNum) { Send(PKS_CZ_ITEM_FORGE{.TypeId = itemID, .Number = combineNum}); }
void Request_ItemDecompose(std::uint64_t uid, int num) { Send(PKS_CZ_ITEM_UNRAVEL{.Uid = uid, .Num = num}); }

}  // namespace NET::GAME_REQ

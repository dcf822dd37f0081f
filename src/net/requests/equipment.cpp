/*
 * Sends the requests for wearing, refining and baptizing equipment and for its stars and jewels.
 * EquipItem is the checked way to put an item on: it looks up the card, tests it against the
 * player, and then uses Equip. The other functions pass the caller's values straight to Send.
 */
#include "net/requests/equipment.h"

#include "net/messages/equipment.h"
#include "net/net.h"
#include "net/requests/items.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/wait.h"

namespace NET::GAME_REQ {

bool EquipItem(std::uint64_t card_uid) {
  auto item = PLAYER::GetCardByUID(card_uid);
  // The order matters: the card must be found before it is dereferenced for the level check.
  if (!item || !CheckItemLevel(*item)) return false;
  // The player's job id, not a gender value, is held against the item's sexLimit. A mismatch shows
  // the message box and sends nothing.
  if (!Actor_Info::CheckGender(PLAYER::CurrentActorInfo()->jobID, item->sexLimit)) {
    UI::MessageBox("ItemSexLimit");
    return false;
  }
  Equip(card_uid);
  // Nothing in this function turns the wait display off again, and the true below means only that
  // the request went out.
  UI::Wait(true);
  return true;
}
void Equip(std::uint64_t card_uid) { Send(PKS_CZ_CARD_EQUIP{.card_uid = card_uid}); }
void UnEquip(std::uint64_t card_uid) { Send(PKS_CZ_CARD_UNEQUIP{.card_uid = card_uid}); }
// Despite its name, itemID fills item_uid, just as itemUID does in the next request.
void Request_ItemActive(std::uint64_t itemID, int slotID) {
  Send(PKS_CZ_ITEM_REINFORCE{.item_uid = itemID, .slot_id = slotID});
}
void Request_ItemReInforce(std::uint64_t itemUID) { Send(PKS_CZ_ITEM_CALLREINFORCE{.item_uid = itemUID}); }
void Request_EquipRefine(std::uint64_t uid, bool all) {
  Send(PKS_CZ_EQUIP_STRENGTHEN{.ItemUid = uid, .IsCostAll = all});
}
void Request_EquipRaiseStar(std::uint64_t uid, bool all) { Send(PKS_CZ_EQUIP_STAR{.ItemUid = uid, .IsCostAll = all}); }
// The jewel is the second argument but the last field: (9, 501, false, 2) sends item 9, slot 2, no
// VIP and gem 501.
void Request_JewelAssembly(std::uint64_t equipUId, int jewelId, bool isVip, int slotId) {
  Send(PKS_CZ_EQUIP_MOSAIC{.ItemUid = equipUId, .SlotId = slotId, .IsVip = isVip, .GemId = jewelId});
}
void Request_JewelDisassembly(std::uint64_t equipUId, bool isVip, int slotId) {
  Send(PKS_CZ_EQUIP_EXCISE{.ItemUid = equipUId, .SlotId = slotId, .IsVip = isVip});
}
void Request_JewelHole(std::uint64_t equipUId, int slotId) {
  Send(PKS_CZ_EQUIP_PUNCH{.ItemUid = equipUId, .SlotId = slotId});
}
// The locks are flags, not indexes: true, false, true sets lockindex1 and lockindex3. The batch
// request below takes the same values and differs only in its message type.
void Request_BaptizeOne(int grade, std::uint64_t uid, bool lock1, bool lock2, bool lock3) {
  Send(PKS_CZ_EQUIP_BATPIZE{
      .ItemUid = uid, .grade = grade, .lockindex1 = lock1, .lockindex2 = lock2, .lockindex3 = lock3});
}
void Request_BaptizeTen(int grade, std::uint64_t uid, bool lock1, bool lock2, bool lock3) {
  Send(PKS_CZ_EQUIP_BATPIZE_BATCH{
      .ItemUid = uid, .grade = grade, .lockindex1 = lock1, .lockindex2 = lock2, .lockindex3 = lock3});
}
void Request_ChooseBaptize(int grade, std::uint64_t uid, int index) {
  Send(PKS_CZ_EQUIP_BATPIZE_CHOOSE{.ItemUid = uid, .grade = grade, .num = index});
}

}  // namespace NET::GAME_REQ

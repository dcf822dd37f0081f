/*
 * Sends the requests for monster cards and for the tavern. The card requests name their cards by
 * the ids passed in, while the tavern ones carry nothing but the id of the current character, read
 * at the moment of the call.
 */
#include "net/requests/monster_cards.h"

#include "net/messages/monster_cards.h"
#include "net/net.h"
#include "player/player.h"

namespace NET::GAME_REQ {

// Both lists go out in the order given and their lengths aren't compared here, so the caller must
// have them matched already.
void Request_MonsterEquipAll(const List<std::int32_t>& card_uid_list, const List<std::int32_t>& card_slot_list) {
  Send(PKS_CZ_MONSTERCARD_EQUIP{.CardUids = card_uid_list, .CardSlots = card_slot_list});
}
void Request_MonsterUnequip(int uid) { Send(PKS_CZ_MONSTERCARD_UNEQUIP{.CardUid = uid}); }
void Request_MonsterCardReInforce(const List<std::int32_t>& uids) {
  Send(PKS_CZ_MONSTERCARD_REINFORCE{.CardUids = uids});
}
// Wraps the single uid in a list and hands it to the overload above, so that both forms send the
// same message.
void Request_MonsterCardReInforce(int uid) { Request_MonsterCardReInforce(List<std::int32_t>{uid}); }
void Request_MonsterCombin(int cardId, int type) { Send(PKS_CZ_MONSTERCARD_COMBIN{.CardId = cardId, .Type = type}); }
void Request_HunterBuyCnt() { Send(PKS_CZ_ADD_DEALNUM{.InstanceId = PLAYER::current_character_Id}); }
void Request_HunterBuyCard() { Send(PKS_CZ_CARD_DEAL{.InstanceId = PLAYER::current_character_Id}); }
void Request_HunterInvite() { Send(PKS_CZ_INVITE_HUNTER{.InstanceId = PLAYER::current_character_Id}); }
void Request_HunterOpenBox() { Send(PKS_CZ_OPEN_TAVERN_BOX{.InstanceId = PLAYER::current_character_Id}); }
void Request_HunterRefreshBox() { Send(PKS_CZ_REFRESH_TAVERN_BOX{.InstanceId = PLAYER::current_character_Id}); }
void Request_HunterBuyBoxCard() { Send(PKS_CZ_GET_TAVERN_BOX{.InstanceId = PLAYER::current_character_Id}); }

}  // namespace NET::GAME_REQ

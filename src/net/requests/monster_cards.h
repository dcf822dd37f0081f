#pragma once
#include "base/list.h"

// Monster cards and the card tavern.
namespace NET::GAME_REQ {

void Request_MonsterEquipAll(const base::List<std::int32_t>& card_uid_list,
                             const base::List<std::int32_t>& card_slot_list);
void Request_MonsterUnequip(int uid);
void Request_MonsterCardReInforce(const base::List<std::int32_t>& uids);
void Request_MonsterCardReInforce(int uids);
void Request_HunterBuyCnt();
void Request_HunterBuyCard();
void Request_HunterInvite();
void Request_HunterOpenBox();
void Request_HunterRefreshBox();
void Request_HunterBuyBoxCard();

// --- nothing in the game calls this
void Request_MonsterCombin(int cardId, int type);

}  // namespace NET::GAME_REQ

#pragma once
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "player/player.h"
#include "world.h"

// The player's character stands in the zone. There are only the tables that are given.
struct PlayerWorld : World {
  using CardInfo = Share::CardInfo;
  PlayerWorld() {
    info = ::Make<Actor_Info>();
    info->id = info->uid = PLAYER::current_character_Id = PLAYER::current_character_uid = 7;
    info->jobID = "Knight";
    info->level = 30;
    CharacterManager::m_actorInfo_list.Set(info->id, info);
    actor = Make<Actor>("player");
    actor->Info = info;
    CharacterManager::m_actor_list.Set(info->id, actor);
  }
  Shared<Actor_Info> info;
  Ptr<Actor> actor;

  void Hold(CurrenciesType type, int count) { info->currencies.Set(type, count); }
  // An item of the bag, as the server reports it.
  Shared<CardInfo> Give(std::uint64_t uid, int type, int count = 1, int slot = -1) {
    auto card = PLAYER::AddCard({.uid = uid, .type_id = type, .equip_index = slot, .pileNum = count});
    PLAYER::BindEquipList();
    return card;
  }
};

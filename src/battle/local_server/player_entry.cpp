/*
 * Takes a snapshot of the client's player and turns it into the messages from which the local
 * battle builds its own copy. Of starts from the actor's own record, then reads the rest from
 * PLAYER's shared state: skills, equipped cards, pets and mounts. ServerEntry::AddPlayer replays
 * the result into a PlayerChar, so the battle works on these copied values.
 */
#include "battle/local_server/player_entry.h"

#include "actors/actor.h"
#include "base/number.h"
#include "battle/local_server/player_char.h"
#include "config/game_constants.h"
#include "features/camps/camp_manager.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/skills/skill_slots.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"

namespace local_server {

PKS_ZC_ITEM ToItem(const Share::CardInfo& card, int ownerUid, int vipSockets) {
  PKS_ZC_ITEM_STRENGTHEN strengthen{
      .StrengthenLevel = card.RefineLevel, .StarLevel = card.Star, .baptizes = card.baptizeList};
  // An empty socket becomes 0, so the position of each jewel in the list is kept.
  for (auto& jewel : card.jewelList) strengthen.Mosaics.push_back(jewel ? jewel->type_id : 0);
  // The length follows vipSockets and not the card's own list: with 3 sockets and a list of one
  // jewel, 7001, this gives 7001, 0, 0.
  for (int i = 0; i < vipSockets; ++i) {
    if (i >= card.jewelVIPList.Count()) strengthen.VipMosaics.push_back(0);
    else if (card.jewelVIPList[i]) strengthen.VipMosaics.push_back(card.jewelVIPList[i]->type_id);
  }
  return {.uid = card.uid,
          .type_id = card.type_id,
          .owner_uid = ownerUid,
          .equip_index = card.equip_index,
          .pileNum = card.pileNum,
          .Strengthen = std::move(strengthen)};
}

namespace {

void AddCamp(PKS_ZC_CHARACTER_INFO& info) {
  auto camp = CampManager::CurCamp();
  // Without a camp or totems, info stays as it was; BindTotemNature later skips a player whose
  // camp is 0.
  if (!camp || camp->totemList.empty()) return;
  info.camp = static_cast<int>(PLAYER::campType);
  std::int32_t* const charges[] = {&info.Totem1, &info.Totem2, &info.Totem3, &info.Totem4};
  // The limit keeps a longer totem list within the four fields, and a shorter one leaves the
  // remaining charges untouched.
  for (int i = 0; i < std::min(4, camp->totemList.Count()); ++i) *charges[i] = camp->totemList[i]->EnergyCnt;
}

}  // namespace

PlayerEntry PlayerEntry::Of(const Actor& actor) {
  const Actor_Info& player = *actor.Info;
  PlayerEntry entry{.vipLevel = actor.VipLevel(), .position = actor.Pos()};
  entry.info = {.uid = player.uid,
                .id = player.id,
                .jobID = player.jobID,
                .level = player.level,
                .angle = Saturate(actor.lookAngle)};
  // This has to follow the assignment above, which replaces the whole of info.
  AddCamp(entry.info);

  for (int slot = 0; slot < DEF::MaxSkillSlot; ++slot)
    if (auto skill = PLAYER::GetBasicSkillInfoBySlot(slot))
      entry.skills.push_back({.Id = skill->skillID, .Cd = skill->LastTime.ToString(), .Level = skill->Level});

  const int vipSockets = PlayerChar::GetVipJewelNum(entry.vipLevel);
  for (int position = 0; position <= 12; ++position)  // the badges come twice: each item counts once
    if (auto card = PLAYER::GetEquippedCard(position)) entry.items.push_back(ToItem(*card, player.uid, vipSockets));

  for (auto& pet : PLAYER::m_pet_list)
    if (pet->IsAlive() && pet->IsEquip()) entry.pets.Pets.push_back(pet->Msg);
  for (auto& mount : PLAYER::m_petInfo_list)
    if (mount->IsRidden())
      entry.pets.Mounts.push_back({.TypeId = mount->PetData.ID(), .EquipIndex = 0, .Level = mount->Level});

  // Keys start at 1. One that the player lacks is left out and not sent as 0, because AddPlayer
  // writes each pair over the value that the battle has computed.
  for (int key = 1; key <= NATURE_TYPES; ++key)
    if (player.nature.ContainKey(key)) entry.natures.push_back({key, player.nature[key]});
  return entry;
}

}  // namespace local_server

// Who is in the zone: the server's messages about those who come, change and go.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "actors/roll_call.h"
#include "app/event_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/mounts/mount_list.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_list.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_leave_dungeon.h"
#include "net/handlers.h"
#include "net/messages/actors.h"
#include "net/messages/broadcasts.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "player/player.h"

namespace NET::GAME_RES {

using namespace CharacterManager;

// --- characters

static void EnterWithoutMove(const PKS_ZC_CHAR_SIMPLE_INFO& m) {
  BindCharacterInfo(GetCharInfo(m), true);
  BindCharacterStat(GetCharStat(m));
  BindNature(GetCharNature(m));
}
void OnSimplePCEnter(const PKS_ZC_CHAR_SIMPLE_INFO& m) {
  EnterWithoutMove(m);
  // The walk comes after the binding, so that the character it belongs to is already known.
  FollowMove(m.id, m.moveInfo);
}
void OnPCEnetr(const PKS_ZC_CHARACTER_ENTERList& m) {
  OnList();
  for (auto& character : m.character_list) EnterWithoutMove(character);
}
void OnCharacterEnter(const PKS_ZC_CHARACTER_ENTER& m) {
  BindCharacterInfo(*m.info, true);
  BindCharacterStat(*m.stat);
  BindNature(*m.nature);
}
// The player stays where the game has it, and the server is told of that place. The new actor is made at once: what the
// server sends next, like another corner of the player's way, is meant for it.
void OnCharacterInfo(const PKS_ZC_CHARACTER_INFO& m) {
  const auto player = m.uid == PLAYER::current_character_uid ? PLAYER::CurrentActor() : nullptr;
  // Others are bound at the place the server sent. So is the player while the map changes or
  // before its actor exists, since the game has no place of its own to keep then.
  if (!player || PLAYER::MapTransforming) return BindCharacterInfo(m, true);
  BindCharacterInfo(Here(m, *player), true);
  MakeAtOnce(PLAYER::current_character_Id);
  GAME_REQ::ForceSendMove();
}
void OnCharacterStat(const PKS_ZC_CHARACTER_STAT& m) { BindCharacterStat(m); }
void OnNATURELIST(const PKS_ZC_NATURELIST& m) { BindNature(m); }
void OnChangeFaceUrl(const PKS_ZC_GEN_FACE_URL& m) {
  // The address is kept twice, for the player and in the actor's info. The event goes out last, so
  // that its listeners find both up to date.
  PLAYER::faceUrl = m.faceUrl;
  if (auto info = PLAYER::CurrentActorInfo()) info->faceUrl = m.faceUrl;
  EventManager::Dispatch(EventConst::OnUpAlbum);
}
void OnCharacterLeave(const PKS_ZC_CHARACTER_LEAVE& m) {
  // Leaving isn't dying: these actors are removed directly, without the death that DieOrGo may
  // show.
  for (int id : m.instance_id_list) RemoveActor(id);
}

// --- monsters, people, things

void OnEnterZoneMonster(const PKS_ZC_MONSTER_INFOList& m) {
  OnList();
  for (auto& monster : m.monster_list) {
    BindMonster(*monster.monsterInfo);
    FollowMove(monster.monsterInfo->instance_id, monster.moveInfo);
  }
}
void OnMonsterSimpleInfo(const PKS_ZC_MONSTER_SIMPLE_INFO& m) {
  BindMonsterSimple(m);
  // The dungeon's info counts only while the player is in one. In an OnHook dungeon, the news of a
  // single monster also switches off the widget's hook option.
  auto dungeon = PLAYER::IsInDungeon ? PLAYER::CurDungeonInfo : nullptr;
  auto hud = UI::Hud();
  if (dungeon && dungeon->DungeonType == DEF_DUNGEON::OnHook && hud && hud->LeaveDungeon)
    hud->LeaveDungeon->OnHookEnable(false);
}
void OnEnterZoneNpc(const PKS_ZC_NPC_INFOList& m) {
  OnListOfPeople();
  for (auto& npc : m.npc_list) BindNPC(npc);
  for (auto& goods : m.goods_list) BindNPCItem(goods);
}
void OnNpcInfo(const PKS_ZC_NPC_INFO& m) { BindNPC(m); }
void OnWorldBossInfo(const PKS_ZC_NPC_APPEAR& m) {
  // A world boss comes as an ordinary NPC and is bound in the same way.
  for (auto& npc : m.npcList) BindNPC(npc);
}
void OnWorldBossRemove(const PKS_ZC_NPC_DISAPPEAR& m) {
  for (int id : m.npcList) RemoveActor(id);
}
void OnInstancesRemove(const PKS_ZC_INSTANCES_REMOVE& m) {
  for (int id : m.instanceList) RemoveActor(id);
}

// --- pets, summoned units, figures that the server plays

void OnEnterZonePet(const PKS_ZC_PET_INFOList& m) {
  for (auto& pet : m.pet_list) BindPetSimple(pet);
}
void OnPetSimpleInfo(const PKS_ZC_PET_SIMPLE_INFO& m) { BindPetSimple(m); }
void OnPetInfo(const PKS_ZC_PET_INFO& m) {
  // The player's list of pets is told first, and for a ridden mount too, although that gets no
  // actor of its own below.
  PLAYER::UpdatePetInfo(m.pet_uid, m.instance_id, m.isEquip, m.isExist);
  if (m.isEquip != 1) BindPet(m);  // a ridden mount is part of its rider
  auto player = PLAYER::CurrentActor();
  if (m.owner_instance_id == PLAYER::current_character_Id && player) player->hasPetNum = 1;
}
void OnInitPet(const PKS_ZC_PET_LIST& m) {
  PLAYER::InitPetList(m);
  PLAYER::fruitFreeNum = m.FruitFreeNum;
  PLAYER::fruitNum = m.FruitNum;
  PLAYER::crystalNum = m.CrystalNum;
  // Here -1 is a mark and no count: it sets the flag, while 0 or more clears it.
  PLAYER::firstCrystalTen = m.CrystalTenNum == -1;
  PLAYER::InitPetTimer(m.FruitTime, m.CrystalTime);
  PLAYER::InitPetHelp();
  // Clearing has to come before the mounts are added, and sorting after the last of them.
  PLAYER::ClearPetList();
  for (auto& mount : m.Mounts) PLAYER::AddPet(mount);
  PLAYER::SortPetInfoList();
}
void OnEnterZoneDerive(const PKS_ZC_DERIVE_INFOList& m) {
  for (auto& derive : m.derive_list) BindDerive(derive);
}
void OnDeriveSimpleInfo(const PKS_ZC_DERIVE_SIMPLE_INFO& m) { BindSimpleDerive(m); }
void OnEnterZoneApc(const PKS_ZC_APC_INFOList& m) {
  for (auto& apc : m.Apc_list) BindAPC(apc);
}
void OnAPCInfo(const PKS_ZC_APC_INFO& m) { BindAPC(m); }

// --- going

// The actor dies visibly or just vanishes. One that isn't made yet goes as soon as it is there.
static void DieOrGo(int id, bool isDead) {
  // An actor that isn't dead to the server is removed at once. A dead one gets OnDead, unless that
  // has begun already: a blow may have brought the death before this message. An id with neither
  // actor nor info is ignored.
  if (auto actor = GetActor(id)) {
    if (!isDead) RemoveActor(id);
    else if (!actor->AlreadyOnDead) actor->OnDead();
  } else if (GetActorInfo(id)) {
    Start(ActorRemoveDelay(id));
  }
}
void OnMonsterRemove(const PKS_ZC_MONSTER_REMOVE& m) {
  // The dungeon's count needs the actor and its nature, so it comes before DieOrGo, which may
  // remove them.
  if (auto actor = GetActor(m.instance_id)) {
    auto& nature = actor->Info->nature;
    // A monster whose nature has no maximum health counts with 0.
    int most = nature.ContainKey(NatureType::PRO_MAX_HP) ? nature[NatureType::PRO_MAX_HP] : 0;
    actor->UpdateDungeonCondition(0, most);
  }
  DieOrGo(m.instance_id, m.isDead);
}
void OnRemovePet(const PKS_ZC_PET_REMOVE& m) {
  if (m.owner_instance_id == PLAYER::current_character_Id) {
    // The two zeros stand where OnPetInfo passes isEquip and isExist: the pet is neither equipped
    // nor there. Its uid is looked up from the instance id while the pet is still known.
    PLAYER::UpdatePetInfo(PLAYER::GetPetUId(m.instance_id), m.instance_id, 0, 0);
    if (auto player = PLAYER::CurrentActor()) {
      player->hasPetNum = 0;
      // If a wrap was pressed for the current quest, the player turns to it now that the pet goes.
      // It lets go of its target before the state changes.
      if (PLAYER::curQuestInfo && PLAYER::curQuestInfo->WrapPressed) {
        player->ReleaseTarget();
        player->ChangeState(CharacterState::WRAP, true);
      }
    }
  }
  // This holds for the pets of other players as well; the part above is for the player's own.
  DieOrGo(m.instance_id, m.isDead);
}
static void Vanish(int id) {
  auto actor = GetActor(id);
  // One that is dead already is left to finish its death, and one that isn't made yet is ignored,
  // unlike in DieOrGo.
  if (!actor || actor->IsDead()) return;
  // A visible actor goes by way of the DEAD state, so that its end is seen. For an invisible one
  // there is nothing to show.
  if (actor->IsVisible) actor->ChangeState(CharacterState::DEAD, true);
  else RemoveActor(id);
}
void OnDeriveRemove(const PKS_ZC_DERIVE_REMOVE& m) { Vanish(m.instance_id); }
void OnAPCRemove(const PKS_ZC_APC_REMOVE& m) { Vanish(m.instance_id); }

// --- many small changes at once

void OnBroadcastList(const PKS_ZC_BROADCAST_LIST& m) {
  // One item may hold several changes, and they are applied in the order of these lines. Skills,
  // attacks and moves come before those who leave: if an item has both an attack and a
  // monsterRemove, the blow still finds the monster.
  for (auto& item : m.list) {
    if (item.skillProcess) OnSkillProcess(*item.skillProcess);
    if (item.charSimpleInfo) OnSimplePCEnter(*item.charSimpleInfo);
    if (item.buffs) OnCharacterBuffs(*item.buffs);
    if (item.characterSkill) OnCharacterSkill(*item.characterSkill);
    if (item.attack) OnCharacterAttack(*item.attack);
    if (item.buffDamage) OnCharacterBuffDamage(*item.buffDamage);
    if (item.move) OnCharacterMove(*item.move);
    if (item.stop) OnCharacterStop(*item.stop);
    // This binds the monster directly, so the hook option that OnMonsterSimpleInfo may switch off
    // stays as it is.
    if (item.monsterSimpleInfo) BindMonsterSimple(*item.monsterSimpleInfo);
    if (item.petSimpleInfo) BindPetSimple(*item.petSimpleInfo);
    if (item.deriveSimpleInfo) BindSimpleDerive(*item.deriveSimpleInfo);
    if (item.charLeave) OnCharacterLeave(*item.charLeave);
    if (item.monsterRemove) OnMonsterRemove(*item.monsterRemove);
    if (item.petRemove) OnRemovePet(*item.petRemove);
    if (item.deriveRemove) Vanish(item.deriveRemove->instance_id);
  }
}

}  // namespace NET::GAME_RES

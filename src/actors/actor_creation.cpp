/*
 * Turns an actor record into an object in the scene. MakeActor chooses a builder by the record's
 * type; the builder gets an object with an Actor on it, hands it the record through SetActorInfo,
 * and then adds what its kind needs. Monsters, pets and derived units are first placed below the
 * given parent, so they already stand there when the record arrives.
 */
#include "actors/actor_creation.h"

#include "actors/actor.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"
#include "engine/world/collider.h"
#include "features/mounts/mount_list.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/map_manager.h"
#include "scene/shader_mananger.h"

// If the template can't be instantiated, a bare object takes its place. The object is named after
// the record's id, so id 1042 gives "1042".
static Ptr<Actor> NewActor(const Actor_Info& info, bool fromTemplate) {
  auto object = fromTemplate ? Instantiate("Character/BasePrefab/Character", nullptr) : nullptr;
  if (!object) object = Object::Make("");
  object->name = ToText(info.id);
  return object->GetOrAdd<Actor>();
}
// The layer is set even without a parent. The local position is cleared after SetParent, because
// it counts from the new parent.
static void Join(Actor& actor, Ptr<Object> monsters) {
  actor.object->SetLayer(Layer::Character);
  if (!monsters) return;
  actor.object->SetParent(monsters);
  actor.object->SetLocalPosition({});
}

static Ptr<Actor> CreatePC(const Shared<Actor_Info>& info) {
  auto actor = NewActor(*info, true);
  actor->SetActorInfo(info);
  info->Race = "PC";
  // InitList receives the whole record, so Race must already be "PC" here.
  info->AttackInfo.InitList(*info);
  if (info->uid == PLAYER::current_character_uid) PLAYER::BindFightMountList();
  actor->RecoverBuff();
  return actor;
}
static Ptr<Actor> CreateMonster(const Shared<Actor_Info>& info, Ptr<Object> monsters) {
  auto actor = NewActor(*info, true);
  Join(*actor, monsters);
  actor->object->GetOrAdd<Collider>();
  actor->SetActorInfo(info);
  if (info->Race == "Box" && actor->sm) actor->sm->distanceUp = 3.8f;
  if (info->isBoss) {
    // There is one slot for the current boss: a later boss replaces an earlier one.
    MapManager::CurrentBoss = actor;
    if (actor->monsterData.Get("type") == "Boss_SiYeH") EFF::Effect2(actor, "Boss_SiYeHua_DiMian");
  }
  return actor;
}
static Ptr<Actor> CreatePet(const Shared<Actor_Info>& info, Ptr<Object> monsters) {
  auto actor = NewActor(*info, false);
  Join(*actor, monsters);
  actor->SetActorInfo(info);  // its effects need its model and its place
  // Columns PetEff1 to PetEff3 fill slots 0 to 2; an empty column leaves its slot as it was.
  Row pet = DataListManager::inst.GetData("Pet", info->jobID);
  for (int i = 0; i < 3; ++i)
    if (auto effect = pet.Get("PetEff" + ToText(i + 1)); !effect.empty())
      actor->m_pet_eff[i] = EFF::Effect2(actor, effect, {.canHide = true, .isPetCreate = true});
  if (auto player = PLAYER::CurrentActor()) {
    // The pet faces as the player does: with the player at (10, 5) looking along x, the point
    // ahead is (12, 5).
    Vector3 ahead = player->View_Pos() + player->object->Forward() * 2;
    actor->SetForward(player->Pos(), {ahead.x, ahead.z});
  }
  return actor;
}
static Ptr<Actor> CreateWeddingChar(const Shared<Actor_Info>& info) {
  auto actor = Instantiate("Character/BasePrefab/Character", nullptr)->GetOrAdd<Actor>();
  actor->m_current_animID = "std";
  actor->SetActorInfo(info);
  actor->SetVisibleTitle(true);
  actor->SetEnabled(false);
  // The record's y becomes z on the ground: (12, 7) is placed at (12, 0, 7). The scale is handed
  // back unchanged.
  actor->object->SetLocal({info->cPos.x, 0, info->cPos.y}, {}, actor->object->LocalScale());
  actor->SetLookAngle();  // it never turns by itself
  return actor;
}
static Ptr<Actor> CreateOther(const Shared<Actor_Info>& info, const char* race) {
  auto actor = NewActor(*info, true);
  actor->SetActorInfo(info);
  // A null race keeps the one in the record.
  if (race) info->Race = race;
  return actor;
}
static Ptr<Actor> CreateDerive(const Shared<Actor_Info>& info, Ptr<Object> monsters) {
  auto actor = NewActor(*info, false);
  Join(*actor, monsters);
  actor->SetActorInfo(info);
  return actor;
}
Ptr<Actor> MakeActor(const Shared<Actor_Info>& info, Ptr<Object> monsters) {
  switch (info->type) {
    case ActorType::PC: return CreatePC(info);
    case ActorType::MONSTER: return CreateMonster(info, monsters);
    case ActorType::TRIGGER: return CreateOther(info, "NPC");
    case ActorType::DERIVE: return CreateDerive(info, monsters);
    case ActorType::PET: return CreatePet(info, monsters);
    case ActorType::APC: return CreateOther(info, nullptr);
    case ActorType::GOODS: return CreateOther(info, "Goods");
    case ActorType::WEDDINGCHAR: return CreateWeddingChar(info);
    default: return nullptr;
  }
}

#include "actors/character_manager.h"

OrderedMap<int, Ref<Actor>> CharacterManager::m_actor_list;
OrderedMap<int, Shared<Actor_Info>> CharacterManager::m_actorInfo_list;

Ref<Actor> CharacterManager::GetActor(int id) {
  auto actor = m_actor_list.Find(id);
  return actor ? *actor : nullptr;
}
Shared<Actor_Info> CharacterManager::GetActorInfo(int id) {
  auto info = m_actorInfo_list.Find(id);
  return info ? *info : nullptr;
}

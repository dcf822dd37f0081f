#pragma once
#include "base/ordered_map.h"
#include "base/ref.h"

class Actor;
struct Actor_Info;
struct PKS_ZC_CHARACTER_INFO;
namespace Util {
struct Vec2;
}

// All actors of the zone, by their id.
class CharacterManager {
 public:
  static base::Ref<Actor> GetActor(int id);              // none while it has no model yet
  static base::Shared<Actor_Info> GetActorInfo(int id);  // known from the first message on
  static base::Ref<Actor> GetNearestTriggerWarpInRange(Util::Vec2 pivot, float range);
  static void BindPC(const PKS_ZC_CHARACTER_INFO& msg, bool needDestory);  // true: builds it anew
  static void RemoveAllPet();
  static void RemoveExceptPlayerAndNPC();                                  // and except triggers and goods

  static base::OrderedMap<int, base::Ref<Actor>> m_actor_list;
  static base::OrderedMap<int, base::Shared<Actor_Info>> m_actorInfo_list;
};

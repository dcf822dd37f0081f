#pragma once
#include <functional>

#include "actors/actor_binding.h"
#include "actors/actor_queries.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "engine/core/routine.h"

class Actor;
struct Actor_Info;

// All actors of the zone, by the ids that the server gives them there. What a message tells of an actor is known at
// once; the actor itself is there from the next frame on, and goes at the end of one. Look actors up again by their id
// after every wait.
//
// Beside this header: actor_binding.h (what messages tell), actor_queries.h (who is where, who may hit whom), drops.h,
// journeys.h (mounting and teleporting), roll_call.h (who is left after a lost connection), slow_models.h.
namespace CharacterManager {

Ref<Actor> GetActor(int id);              // null while it isn't made yet
Shared<Actor_Info> GetActorInfo(int id);  // known from the first message on
extern base::OrderedMap<int, Ref<Actor>> m_actor_list;
extern base::OrderedMap<int, Shared<Actor_Info>> m_actorInfo_list;
inline bool IsExistActor(int id) { return m_actor_list.Contains(id); }

// --- coming and going
void AddActor(Shared<Actor_Info> info);  // an existing record stays
void RemoveActor(int id);                // only if it is made
void RemoveAll();
void RemoveAllPet();
void RemoveExceptPlayerAndNPC();  // also keeps goods and monsters (see roll_call.h) and a wedding's couple
void ChangeActorId(int oldId, int newId);
void WhenMade(int id, std::function<void()> action);  // replaces the action that waits for that actor
void MakeAtOnce(int id);  // one that was added and takes the place of a figure: the next frame would be too late

// --- the zone scene
void OnEnterZone();
void OnProcess(float deltaTime);  // every frame
void OnLeaveZone();
void ClearQueue();   // with the answer to entering a zone: forgets all actors of the last one
void ClearBosses();  // with the new scene

// --- all of them
bool HasBossRevive();  // a boss is rising
void UpdateMiniMapIcon();
void CheckAutoPath_Eff();  // the sign that the player's character finds its way by itself

// --- routines about actors that may come or go meanwhile. They end with the visit, or they would act on a stranger
// with that id in the next zone.
void Start(Routine routine);
Routine ActorMove(int id, float x, float y, float duration, float speedScale, int targetId, int moveType);
template <class MoveInfo>
void FollowMove(int id, const MoveInfo& move) {  // the way that an announcement may hold
  if (move)
    Start(ActorMove(id, move->destX, move->destY, move->duration, move->speedScale, move->targetId, move->moveType));
}
Routine ActorRemoveDelay(int id);
Routine ActorPlayDeadLastFrame(Ref<Actor> actor, float delay);

// --- nothing in the game calls these
void StopAllMonster();
void BindDecalShadow();
Routine DoHuoPaoEffect(float delayTime, Ref<Actor> actor);
Routine DoKuileiEffect(float delayTime, Ref<Actor> actor);
Routine DoMoXiangEffect(float delayTime, Ref<Actor> actor);

}  // namespace CharacterManager

#pragma once
#include <string_view>

#include "base/callback.h"
#include "base/list.h"
#include "base/ref.h"
#include "engine/core/math.h"

class Actor;
class Effect;
namespace engine {
class Object;
}

// Effects of the world.
namespace EFF {

void InitScene();
void Process(float deltaTime);  // every frame: ends those that are over
void TerminateScene();

// How a skill plays one of its effects: the columns "Effect_Type…" of its row.
namespace Way {
enum : int {
  Placed = 1,  // in the world, by its path
  OnActor,     // Effect2
  AtAim,       // Effect3
  Chained,     // Effect4
  Turning,     // Effect5
  OnSummon,    // chained, on what the actor has just summoned
  Repeated,    // chained, once for each of the skill's hits
};
}

// --- by their name in the table "Effect". A life of 0 seconds is that of the row.
struct EffectOptions {
  float life = 0;
  bool canHide = false;      // finished particles don't end it
  bool isPetCreate = false;  // also for actors that are not fully shown
};
base::Ptr<Effect> Effect2(base::Ptr<Actor> actor, std::string_view key, const EffectOptions& options = {});  // or null
void Effect3(base::Ptr<Actor> actor, std::string_view key, float life = 0);  // at the point that its skill is aimed at
void Effect4(base::Ptr<Actor> actor, std::string_view key, float life = 0);  // goes on from an earlier one
void Effect5(base::Ptr<Actor> actor, std::string_view key, float life = 0);  // turns with the actor
base::Ptr<Effect> ScreenEffect(std::string_view key);                        // before the camera; or null

enum class Interrupt { KnockFly, Stun };
void InterruptEffectFromActor(base::Ptr<Actor> actor, Interrupt type);  // ends those that such an interruption breaks

// --- by their path below "Effect/"; null when there is no such thing. Created ones still have to be played.
base::Ptr<Effect> CreateEffectObject(std::string_view path);
base::Ptr<Effect> CreateEffectObject(std::string_view path, const engine::Vector3& position);
base::Ptr<Effect> CreateEffectObject(std::string_view path, const engine::Vector3& position,
                                     const engine::Quaternion& rotation);
base::Ptr<Effect> CreateEffectObject(std::string_view path, base::Ptr<engine::Object> parent, float scale = 1);
base::Ptr<Effect> PlayEffect(std::string_view path, const engine::Vector3& position, float duration);
base::Ptr<Effect> PlayEffect(std::string_view path, const engine::Vector3& position, const engine::Quaternion& rotation,
                             float duration);

// --- which actor has which
using ActorEffects = base::List<base::Ref<Effect>>;
void AddEffectToActor(base::Ptr<Actor> actor, base::Ptr<Effect> effect);
void RemoveEffectFromDic(base::Ptr<Effect> effect);
void DestroyEffectToActor(base::Ptr<Actor> actor, const std::function<base::Ptr<Effect>(const ActorEffects&)>& choose);
void DestroyEffect(base::Ptr<Effect> effect);  // one that Process() watches

// --- numbers over the actor that was hit, with the sound and the effect of the blow
namespace NumberKind {
enum : int { Hit = 1, Critical, Heal, Miss };
}
void Damage(base::Ptr<Actor> attacker, base::Ptr<Actor> target, int amount, int kind, std::string_view hitEffect,
            bool hitByBuff);
void BossDamage(base::Ptr<Actor> target, int amount, int kind, std::string_view hitEffect, bool hitByBuff);

// --- nothing in the game calls these
base::Ptr<Effect> PlayEffect(std::string_view path, base::Ptr<engine::Object> parent, float duration = 0,
                             float scale = 1);
void Effect35(float x, float z, std::string_view key, float life = 0);  // on the ground
void RemoveEffectFromActor(base::Ptr<Actor> actor, base::Ptr<Effect> effect);
void EndEffect(base::Ptr<Effect> effect);  // one that Process() doesn't watch

}  // namespace EFF

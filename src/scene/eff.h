#pragma once
#include <string_view>

#include "base/ref.h"
#include "engine/math.h"

class Actor;
class Effect;
namespace engine {
class Object;
}

// Effects of the world.
namespace EFF {

// --- by their name in the table "Effect". A life of 0 seconds is that of the row.
struct EffectOptions {
  float life = 0;
  bool canHide = false;
  bool isPetCreate = false;
};
base::Ptr<Effect> Effect2(base::Ptr<Actor> actor, std::string_view key, const EffectOptions& options = {});  // or none
void Effect3(base::Ptr<Actor> actor, std::string_view key, float life = 0);  // where its skill is aimed at
void Effect4(base::Ptr<Actor> actor, std::string_view key, float life = 0);  // goes on from an earlier one
void Effect5(base::Ptr<Actor> actor, std::string_view key, float life = 0);
void DestroyEffect(base::Ptr<Effect> effect);
void ScreenEffect(std::string_view key);  // before the camera

enum class Interrupt { KnockFly, Stun };
void InterruptEffectFromActor(base::Ptr<Actor> actor, Interrupt type);  // ends those that this breaks

// --- by their path below "Effect/"; none when there is no such thing
base::Ptr<Effect> CreateEffectObject(std::string_view path, base::Ptr<engine::Object> parent);
base::Ptr<Effect> CreateEffectObject(std::string_view path, const engine::Vector3& position);
base::Ptr<Effect> PlayEffect(std::string_view path, const engine::Vector3& position,
                             const engine::Quaternion& rotation, float duration);

// --- numbers over the actor that was hit, with the sound and the effect of the blow. Kinds are those of ActorHits.
void Damage(base::Ptr<Actor> attacker, base::Ptr<Actor> target, int amount, int kind, std::string_view hitEffect,
            bool hitByBuff);
void BossDamage(base::Ptr<Actor> target, int amount, int kind, std::string_view hitEffect, bool hitByBuff);

}  // namespace EFF

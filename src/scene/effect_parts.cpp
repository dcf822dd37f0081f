/*
 * Small components that move, pace, hide or place the objects of an effect, each driven by its own
 * frame or tween call. They refer to anchors, animators and actors that may vanish in the
 * meantime, so these references are tested at every use.
 */
#include "scene/effect_parts.h"

#include "actors/actor.h"
#include "actors/floating.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/world/animator.h"
#include "scene/particle_scaler.h"

COMPONENT(VekTweenTransform);
COMPONENT(VekEffectSpeed);
COMPONENT(VekEffectEvent, SetActiveFalse, DeleteEffect);
COMPONENT(VekTimeEvent, firedTime, autoSetActiveFalse);
COMPONENT(ParticleScaler, particleScale, alsoScaleGameobject);
COMPONENT(FlagEffect, Offset);

void VekTweenTransform::Update(float factor, bool isFinished) {
  if (!to) return;
  // Without `from`, the start is taken once, at the first update; reading it again later would
  // pick up the movement made so far.
  if (!mTrans) {
    mTrans = object;
    mPos = object->Position() + sop;
  }
  const Vector3 start = from ? from->Position() + sop : mPos;
  mTrans->SetPosition(start * (1 - factor) + (to->Position() + eop) * factor);
  if (parentWhenFinished && isFinished) mTrans->SetParent(to.Get());
}

Ptr<TweenTransform> VekTweenTransform::Begin(Ptr<Object> go, float duration, Ptr<Object> from, Ptr<Object> to) {
  return TweenTransform::Begin(go, duration, from, to);
}

void VekEffectSpeed::Init(Ptr<Animator> rootAnimator) {
  m_root = rootAnimator;
  // The animators are gathered once per Init(); one added later keeps its own speed until the next
  // call. The Frame() below sets the speed without waiting a frame.
  animators.clear();
  for (auto& animator : object->AllBelow<Animator>(true)) animators.push_back(animator);
  Frame();
}

void VekEffectSpeed::Frame() {
  if (!m_root) return;
  for (auto& animator : animators)
    if (animator) animator->speed = m_root->speed;
}

void VekEffectEvent::SetActiveFalse() { object->SetActive(false); }
void VekEffectEvent::DeleteEffect() { Destroy(object); }

void VekTimeEvent::Init() { startTime = Time::Now(); }
void VekTimeEvent::Frame() {
  if (autoSetActiveFalse && Time::Now() - startTime > firedTime) object->SetActive(false);
}

void FlagEffect::BindPosition(const Vector3& world_position) {
  // A point without a place on the screen leaves the mark where it was.
  if (auto place = OnScreen(world_position + Vector3(0, Offset, 0)))
    object->SetPosition({place->x, place->y, place->z * 0.01f});
}
void FlagEffect::Destroy() { engine::Destroy(object); }
void FlagEffect::Frame() {
  if (Start && Binder) BindPosition(Binder->View_Pos());
}

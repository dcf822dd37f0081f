#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/tween.h"

class Actor;
namespace engine {
class Animator;
}

// The flight of an effect from one anchor to another, both of which may move.
class VekTweenTransform : public Tween {
 public:
  Ref<Object> from, to;             // without `from` it begins where the object is; without `to` it stays there
  Vector3 sop, sor, eop, eor;       // offsets and angles at both ends
  bool parentWhenFinished = false;  // the object becomes a child of `to`
  void Update(float factor, bool isFinished) override;

  // --- nothing in the game calls these
  static Ptr<TweenTransform> Begin(Ptr<Object> go, float duration, Ptr<Object> to) {
    return Begin(go, duration, nullptr, to);
  }
  static Ptr<TweenTransform> Begin(Ptr<Object> go, float duration, Ptr<Object> from, Ptr<Object> to);

 private:
  Ref<Object> mTrans;
  Vector3 mPos;
};

// Keeps the animators of an effect as fast as that of the actor.
class VekEffectSpeed : public Component {
 public:
  void Init(Ptr<Animator> rootAnimator);

 protected:
  void Frame() override;

 private:
  Ref<Animator> m_root;
  std::vector<Ref<Animator>> animators;
};

// For events in clips.
class VekEffectEvent : public Component {
 public:
  void SetActiveFalse();
  void DeleteEffect();
};

// Hides its object some time after it was shown.
class VekTimeEvent : public Component {
 public:
  float firedTime = 0;  // seconds
  bool autoSetActiveFalse = false;
  void Init();  // from now on

 protected:
  void Enabled() override { Init(); }
  void Frame() override;

 private:
  double startTime = 0;
};

// A mark on the UI over an actor.
class FlagEffect : public Component {
 public:
  float Offset = 4;  // above it, in the world
  bool Start = false;
  Ref<Actor> Binder;
  void BindPosition(const Vector3& world_position);

  // --- nothing in the game calls these
  void SetWorldPosition(const Vector3& position) { BindPosition(position); }
  void Destroy();

 protected:
  void Frame() override;
};

#pragma once
#include <string>

#include "engine/core/component.h"
#include "scene/slow_motion.h"

class Actor;
class VekTweenTransform;

// On a model: receives the events in its clips, by these names.
class VekAnimationEvent : public Component {
 public:
  void Init(Ptr<Actor> actor);

  void Sound(const std::string& data);      // a path below "Sound/"
  void Effect(const std::string& data);     // "Common/Hit THIS DUMMY Dummy_Hit CHILD 1.5 SPEED"
  void Effect2(const std::string& fxName);  // a row of the table "Effect"
  void ProcessDamage();
  void HitDelay(float delay);  // the clip stands still for so long
  void Emoticon(int id);
  void Damage() {}
  void Astd();  // these three are the actor's own
  void DoAnim(const std::string& animStateName);
  void CheckhHitDelay(int weaponID);

 private:
  Routine Freeze(float delay);
  Ref<Actor> m_actor;
  SlowMotion m_slowMotion;
  Ref<Object> instEffect;
  Ref<VekTweenTransform> tt;
};

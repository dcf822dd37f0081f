#pragma once
#include <string>

#include "actors/actor_part.h"
#include "base/ref.h"
#include "engine/core/routine.h"

namespace engine {
class Animation;
class AnimationController;
class Animator;
}  // namespace engine

// The clips that the model, its mount and its head play. A clip's id is also the name of its state.
class ActorAnimation : public ActorPart<ActorAnimation> {
 public:
  // The clip's length in seconds; 0 when nothing began, as for a clip that already plays, unless forced.
  float PlayAnim(const std::string& animID, bool isForced);
  float PlaySkillAnim(int skillid, bool isForced);
  static bool AvoidPlayAnim(const std::string& animID);
  void PlayWrapAnim(const std::string& name, float delay);
  void PlayRevive();
  Routine PlayR(std::string animStateName, float delayTime);
  float GetAnimLen(const std::string& anim) const;
  float BodyTime(const char* state) const;  // of that state, where 1 is its end; −1 while another one plays
  void SetBodySpeed(float speed);           // does nothing on a model without states

  // Called by events in clips.
  void Astd();
  void DoAnim(const std::string& animStateName);
  void CheckhHitDelay(int weaponID);

  void SendAgain();  // holds off the next automatic attack a little

  void SetAttackSpeed(int attack_speed) { m_attack_speed = attack_speed; }
  float GetAttackTime();                             // seconds from one attack to the next
  static std::string CheckWeaponType(int weaponID);  // "Sword", "Bow", …; "" for anything else
  int GetPlayerSex() const;                          // a PlayerSex

  std::string m_current_animID = "NONE";
  Ref<engine::Animator> mAnimator;
  Ref<engine::Animation> mAnimation;  // plays the clips of a model without states
  Shared<engine::AnimationController> overrideController;
  bool m_is_legacy = false;           // such a model
  int m_attack_speed = 0;             // milliseconds; 0 until it is known
  float hitDelay = 0, hitDelay2 = 0;  // when a blow lands, as a share of the attack time
  bool isSTD_1 = false;               // an NPC is to greet the player
  bool isATK_2 = false;               // the second attack clip is played
  bool SendTarget = false;            // no automatic attack now

  // --- nothing in the game calls this
  bool IsLegacy() const { return m_is_legacy; }

 private:
  Routine AfterCurrentClip(std::string animStateName);
  Routine AstdNextStep();
  Routine HoldOff();
};

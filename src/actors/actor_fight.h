#pragma once
#include "actors/actor_part.h"
#include "base/list.h"
#include "base/ref.h"
#include "engine/core/object.h"

class Actor;
class SkillInfo;
struct Actor_Info;
struct PKS_ZC_DAMAGE;

// Whom the actor fights, what it is kept from, and how the player's character fights by itself.
class ActorFight : public ActorPart<ActorFight> {
 public:
  Shared<Actor_Info> TargetInfo;  // or null
  Ref<Actor> TargetActor() const;
  bool IsMyTarget() const;  // of the player's character
  void SetTargetInfo(Shared<Actor_Info> info) { TargetInfo = info; }
  void SetTarget(Shared<Actor_Info> info);  // and shows it on the HUD
  void SetChaseTarget(int id);
  int ChaseTargetID() const { return m_chaseTargetID; }
  void ReleaseTarget();  // of the player's character
  void ProcessCheckTarget();

  base::List<Shared<Actor_Info>> TargetList;  // of the present skill
  void SetTargetList(int skillID, const base::List<PKS_ZC_DAMAGE>& damageList);
  void ResetTargetList() { TargetList.clear(); }

  void UpdateControlStatus(float deltaTime);
  void UpdatePlayersFight(float deltaTime);
  void UpdateSkillLock();
  void UpdateAutoAttack();
  void DoAttack(Actor& target);
  void UpdateAutoReleaseTarget();

  static Ref<engine::Object> Eff_AutoHunt;  // the sign that the player's character fights by itself
  static void DestroyAutoHunt();

  // The player's character is in the middle of an attack or a skill until BreakAnimTime has passed.
  bool IsPlayingAttackAnim = false, IsPlayingSkillAnim = false;
  float DeltaAnimTime = 0, BreakAnimTime = 2;
  void EndBlow() {
    IsPlayingAttackAnim = IsPlayingSkillAnim = false;
    DeltaAnimTime = 0;
  }
  bool isNotSkill = false;  // no skills while tiemNotSkill runs
  float tiemNotSkill = 0;

  // --- nothing in the game calls these
  static double AngleBetween(const engine::Vector3& vector1, const engine::Vector3& vector2);  // degrees, signed
  void ContinueAttackLastTarget() {}
  void UpdateAutoHpMedicine();
  static void TestPan();  // for the developer: outlines what the player's chosen skill reaches, in this frame

 private:
  Ptr<Actor> SearchTarget();
  void RunUpTo(const Actor& target, const SkillInfo& skill);
  bool HasRunUp();
  void LosePatience(float deltaTime);
  int m_chaseTargetID = 0;
  int m_runsUpTo = 0;  // the enemy to whom the player's character runs by itself …
  float m_reach = 0;   // … until it is as near as that
  float m_waited = 0;  // seconds in which the player's character has stood ready for a skill that doesn't begin
};

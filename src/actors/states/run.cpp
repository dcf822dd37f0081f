/*
 * Moves actors: running, being thrown and chasing a target. The first two share Moving, where
 * BeginMove sets the pace, GoOn takes a step and tests for arrival, and End restores the pace.
 * Running may first have to wait until a saved mount is back under its rider. Chasing leaves the
 * steps to the actor's OnChase and checks the chase at intervals.
 */
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/states/states.h"
#include "engine/world/animator.h"
#include "features/skills/skill_bar.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace {

// Both ways of being moved: on one's own feet, and through the air.
class Moving : public IFsm {
 protected:
  void BeginMove() {
    Nature& nature = actor->Info->nature;
    // A speed of 300 gives a factor of 1, 150 gives 2 and 600 gives 0.5. A missing or zero speed
    // leaves the factor alone, which also avoids dividing by zero.
    if (nature.ContainKey(NatureType::speed) && nature[NatureType::speed] > 0)
      actor->SetBodySpeed(300.0f / static_cast<float>(nature[NatureType::speed]));
    // A charging skill keeps its own clip: here the start of the move isn't announced, and GoOn
    // plays no running clip.
    if (actor->m_is_playingskill != SkillPlay::Charging) actor->OnMoveStart();
  }
  void GoOn(float deltaTime) {
    // The step comes before the test, so an arrival is noticed in the same frame.
    actor->OnMove(deltaTime);
    if (actor->m_is_playingskill != SkillPlay::Charging) actor->PlayRunAnim();
    const bool chases = actor->ChaseTargetID() != 0 && actor->StorePath.empty();  // and isn't on a way of its own
    const bool there = actor->CheckMoveEnd() || (chases && actor->CheckArriveRange());
    if (!there) return;
    if (state == CharacterState::RUN) actor->StorePath.clear();  // after a throw it isn't there yet
    PLAYER::DisableSearchMonster(*actor);
    if (actor->m_is_playingskill != SkillPlay::Moving) {
      actor->Mount_isStd = false;
      actor->ChangeState(CharacterState::IDLE, false);
    } else if (actor->mountAnimator && !actor->Mount_isStd) {  // the skill goes on: its rider stays in this state
      // Mount_isStd lets this happen once, though the actor may count as arrived in many frames
      // while the skill goes on.
      actor->mountAnimator->CrossFade("astd", 0.03f);
      actor->Mount_isMove = false;
      actor->Mount_isStd = true;
    }
  }
  void End(CharacterState) override {
    actor->SetBodySpeed(1);
    actor->OnMoveEnd();
  }
};

class State_Run final : public Moving {
  void Start(CharacterState) override {
    Actor_Info& info = *actor->Info;
    // With no saved mount it sets off at once, and the negative delay sends Update straight to
    // GoOn.
    if (info.SavedMountID == -1) {
      delayMove = -1;
      RunStart();
      return;
    }
    info.WrapInfo = Actor_Info::QuestWrapStatus::None;
    // Taking the id out leaves -1, so a later Start doesn't mount a second time.
    info.mountId = std::exchange(info.SavedMountID, -1);
    CharacterManager::UpdateActorByInfo(actor->Info);
    actor->ChangeState(CharacterState::RUN, true);  // the new model has asked to stand still
    delayMove = 0.1f;
  }
  void RunStart() {
    BeginMove();
    // Actors that aren't players, riders whose skill goes on and transformed actors keep their
    // weapon effects as they are.
    if (!actor->Info->isPc || actor->m_is_playingskill == SkillPlay::Moving || actor->isTransformer) return;
    actor->SetWeaponEffVisible(true, false);
    if (actor->Info->CheckJobLimit("2") && MapManager::IsTown()) actor->SetWeaponEffVisible(false, true);
  }
  void Update(float deltaTime) override {
    // Tested before the delay, so a spell also ends the wait for the mount.
    const bool isHeld = actor->IsMyActor() && !actor->Info->IsCanMove();  // by a spell
    if (isHeld) return actor->ChangeState(CharacterState::IDLE, false);
    if (delayMove < 0) return GoOn(deltaTime);
    delayMove -= deltaTime;
    // The first step follows in the next Update, once RunStart has set the pace.
    if (delayMove < 0) RunStart();  // it sits on its mount again
  }
  float delayMove = 0.1f;  // seconds before it moves
};

// Unlike a run, a throw isn't stopped when the actor can't move, and it leaves StorePath alone,
// which GoOn clears only for RUN.
class State_KnockFly final : public Moving {
  void Start(CharacterState) override { BeginMove(); }
  void Update(float deltaTime) override { GoOn(deltaTime); }
};

class State_Chase final : public IFsm {
  void Start(CharacterState) override {
    // Without a target nothing is begun, and the first Update goes back to IDLE.
    if (actor->TargetInfo) actor->OnChaseStart();
    m_lastCheckTime = 0;
  }
  void Update(float deltaTime) override {
    if (!actor->TargetInfo) return actor->ChangeState(CharacterState::IDLE, false);
    // The chase moves in each frame but is checked at most every half second: after a check at
    // 0.52 the next one is due at 1.02. The first comes when half a second has passed.
    if (m_elapsedTime >= m_lastCheckTime + m_checkTickTime) {
      actor->CheckChase();
      m_lastCheckTime = m_elapsedTime;
    }
    if (actor->OnChase(deltaTime)) actor->ChangeState(CharacterState::IDLE, false);
  }
  void End(CharacterState) override { actor->OnMoveEnd(); }
  static constexpr float m_checkTickTime = 0.5f;
  float m_lastCheckTime = 0;
};

}  // namespace

std::shared_ptr<IFsm> NewRun() { return std::make_shared<State_Run>(); }
std::shared_ptr<IFsm> NewKnockFly() { return std::make_shared<State_KnockFly>(); }
std::shared_ptr<IFsm> NewChase() { return std::make_shared<State_Chase>(); }

#pragma once
#include <map>
#include <memory>

#include "actors/actor_part.h"
#include "actors/fsm.h"

// What the actor is doing. Other code requests another state; the change happens once a frame.
class ActorStates : public ActorPart<ActorStates> {
 public:
  // Ignored if the actor has no such state. Unless forced, also ignored while a forced request waits, and for the
  // running state, which a forced request restarts.
  void ChangeState(CharacterState newState, bool isForced);
  CharacterState State() const { return m_fsm ? m_fsm->state : CharacterState::IDLE; }  // running
  CharacterState CurState() const { return m_currentState; }                            // wanted
  float StateTime() const { return m_fsm ? m_fsm->ElapsedTime() : 0; }                  // seconds since it began
  bool Is(CharacterState state) const { return State() == state || m_currentState == state; }
  bool IsDead() const { return Is(CharacterState::DEAD); }
  bool IsMove() const { return Is(CharacterState::RUN); }

  void InitFSM();  // with every new model
  void AddState(CharacterState state, std::shared_ptr<IFsm> fsm);
  void UpdateFSM(float deltaTime);
  void CheckChangeState();

 private:
  std::shared_ptr<IFsm> m_fsm;  // the running one
  std::map<CharacterState, std::shared_ptr<IFsm>> m_states;
  CharacterState m_currentState = CharacterState::IDLE;
  bool m_isForced_ChangeState = false;
};

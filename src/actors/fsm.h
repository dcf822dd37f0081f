#pragma once
#include "actors/character_state.h"
#include "base/ref.h"

class Actor;

// Base of the states of an actor. A state may have its actor built anew, which gives the actor new states: the running
// one lives on until the next change.
class IFsm {
 public:
  virtual ~IFsm() = default;

  CharacterState state = CharacterState::IDLE;  // the state that this object serves
  Actor* actor = nullptr;                       // owns it

  void OnStart(CharacterState prevState) {
    m_elapsedTime = 0;
    Start(prevState);
  }
  void OnUpdate(float deltaTime) {
    m_elapsedTime += deltaTime;
    Update(deltaTime);
  }
  void OnEnd(CharacterState nextState) { End(nextState); }
  float ElapsedTime() const { return m_elapsedTime; }  // seconds since it began

 protected:
  virtual void Start(CharacterState /*prevState*/) {}
  virtual void Update(float /*deltaTime*/) {}
  virtual void End(CharacterState /*nextState*/) {}

  float m_elapsedTime = 0;
};

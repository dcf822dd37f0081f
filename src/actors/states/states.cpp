/*
 * Makes the object for a state by calling the maker in that state's own file. Each call gives a
 * new object, so the timers and flags kept in a state aren't shared between actors.
 */
#include "actors/states/states.h"

std::shared_ptr<IFsm> NewState(CharacterState state) {
  // There is no default, so compilers can warn when a new state has no case here.
  switch (state) {
    case CharacterState::IDLE: return NewIdle();
    case CharacterState::RUN: return NewRun();
    case CharacterState::ATTACK: return NewAttack();
    case CharacterState::CHASE: return NewChase();
    case CharacterState::SKILL: return NewSkill();
    case CharacterState::POSE: return NewPose();
    case CharacterState::HIT: return nullptr;
    case CharacterState::DEAD: return NewDead();
    case CharacterState::REVIVE: return NewRevive();
    case CharacterState::WRAP: return NewWrap();
    case CharacterState::CHARGE: return NewCharge();
    case CharacterState::KNOCKFLY: return NewKnockFly();
  }
  return nullptr;
}

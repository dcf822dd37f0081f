#pragma once
#include <memory>

#include "actors/fsm.h"

// A new state object; null for HIT, which no actor has.
std::shared_ptr<IFsm> NewState(CharacterState state);

std::shared_ptr<IFsm> NewIdle();
std::shared_ptr<IFsm> NewRun();
std::shared_ptr<IFsm> NewAttack();
std::shared_ptr<IFsm> NewChase();
std::shared_ptr<IFsm> NewSkill();
std::shared_ptr<IFsm> NewPose();
std::shared_ptr<IFsm> NewDead();
std::shared_ptr<IFsm> NewRevive();
std::shared_ptr<IFsm> NewWrap();
std::shared_ptr<IFsm> NewCharge();
std::shared_ptr<IFsm> NewKnockFly();

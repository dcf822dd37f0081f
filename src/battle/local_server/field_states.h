#pragma once
#include <memory>

#include "battle/rules/battle_types.h"

namespace local_server {

class FieldObject;
class Skill;

// One state of a unit, made once for it; its members keep their values between two runs.
class IServerFsm {
 public:
  Util::CharacterState state = Util::CharacterState::IDLE;
  Ptr<FieldObject> character;
  float ElapsedTime = 0;  // since it last started

  virtual ~IServerFsm() = default;
  void OnStart(Util::CharacterState previous) {
    ElapsedTime = 0;
    Start(previous);
  }
  void OnUpdate(float dt) {
    ElapsedTime += dt;
    Update(dt);
  }
  void OnEnd(Util::CharacterState next) { End(next); }

 protected:
  virtual void Start(Util::CharacterState) {}
  virtual void Update(float) {}
  virtual void End(Util::CharacterState) {}
};

std::unique_ptr<IServerFsm> MakeState(Util::CharacterState kind);
Vec2 EndOfCharge(const FieldObject& caster, const Skill& skill, const FieldObject& target);

}  // namespace local_server

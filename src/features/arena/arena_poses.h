#pragma once
#include <string>

#include "base/ref.h"
#include "engine/core/component.h"
#include "engine/core/routine.h"

class Actor;

// A state of the "PVP Animator Controller", with the figure's own clip: a cheer, or a winner's pose. Afterwards it
// stands as before.
engine::Routine StrikePose(base::Ref<Actor> figure, std::string state);

// A spectator, which cheers now and then.
class JJCNPC final : public engine::Component {
 protected:
  void Started() override { Start(Cheer()); }

 private:
  engine::Routine Cheer();
};

#pragma once
#include "base/callback.h"
#include "engine/core/math.h"
#include "engine/core/moving.h"

namespace engine {

// Glides its object, or the contents of its scroll view, to a local position, fast at first. Enabled while it glides.
class Spring : public Moving {
 public:
  Vector3 target;
  float strength = 10;
  base::Signal<> finished;  // its handlers are dropped when the spring begins anew

  static base::Ptr<Spring> Begin(base::Ptr<Object> object, const Vector3& target, float strength = 10);
  void Rest(bool) { SetEnabled(false); }  // a copy of a gliding object doesn't glide

 protected:
  bool Step() override;
};

}  // namespace engine

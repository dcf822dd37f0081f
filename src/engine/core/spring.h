#pragma once
#include "base/callback.h"
#include "engine/core/math.h"
#include "engine/core/moving.h"

namespace engine {

// Glides its object to a local position, fast at first; a scroll view scrolls there. Enabled while it glides.
class Spring : public Moving {
 public:
  Vector3 target;
  float strength = 10;
  base::Signal<> finished;  // forgotten when the spring begins anew

  static base::Ptr<Spring> Begin(base::Ptr<Object> object, const Vector3& target, float strength = 10);
  void Rest(bool) { SetEnabled(false); }  // a copy of a gliding object doesn't glide

 protected:
  bool Step() override;
};

}  // namespace engine

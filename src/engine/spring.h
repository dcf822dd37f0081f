#pragma once
#include "base/callback.h"
#include "engine/component.h"
#include "engine/math.h"

namespace engine {

// Glides its object to a local position, fast at first. On a scroll view it scrolls. Disabled when there.
class Spring : public Component {
 public:
  Vector3 target;
  float strength = 10;
  base::Signal<> finished;  // dropped when the spring begins anew

  static base::Ptr<Spring> Begin(base::Ptr<Object> object, const Vector3& target, float strength = 10);
  void Step(float seconds);

 protected:
  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine

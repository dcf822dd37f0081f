#include "engine/core/spring.h"

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"

namespace engine {

base::Ptr<Spring> Spring::Begin(base::Ptr<Object> object, const Vector3& target, float strength) {
  auto spring = object->GetOrAdd<Spring>();
  spring->target = target;
  spring->strength = strength;
  spring->finished.Clear();
  spring->SetEnabled(true);
  return spring;
}

bool Spring::Step() {
  constexpr float kThere = 0.2f;  // UI units
  Vector3 rest = target - object->LocalPosition();
  // In real time, as players also scroll while the game stands still.
  bool there = rest.Length() < kThere;
  Vector3 step = there ? rest : rest * (1 - std::exp(-strength * Time::RealFrame()));
  if (auto view = object->Get<ScrollView>()) view->MoveBy(step.XY());
  else object->SetLocalPosition(there ? target : object->LocalPosition() + step);
  if (!there) return true;
  SetEnabled(false);
  finished();
  return IsEnabled();  // a handler may have started it again
}

DESCRIBE(Spring) {
  type.Member("strength", &T::strength);
  type.Property("gliding", &T::IsEnabled, &T::Rest);
}

}  // namespace engine

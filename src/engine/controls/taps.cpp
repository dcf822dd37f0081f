#include "engine/controls/taps.h"

#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/controls/touch_target.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"

namespace engine {
namespace {

constexpr float kDoubleTap = 0.35f;  // seconds from the first tap's end to the second one's begin
constexpr float kGlance = 0.25f;     // nobody sees and taps a thing sooner

struct Tap {
  Vector2 position;
  float end = -kDoubleTap;
  base::Ref<Object> object;
  bool onWorld = false;
};
Tap& Last() {
  static Tap last;
  return last;
}

bool TakesEach(const Object& object) { return object.Get<FastTaps>() || object.Get<Input>(); }

bool IsSecond(Vector2 position, base::Ptr<Object> under) {
  const Tap& first = Last();
  const float samePlace = static_cast<float>(Screen::Height()) / 18;
  if (Time::Real() - first.end >= kDoubleTap || (position - first.position).Length() > samePlace) return false;
  if (!under) return !first.onWorld;  // who taps the ground again and again means it
  return first.object != under || !TakesEach(*under);
}

bool IsUnwanted(Vector2 position) {
  const base::Ptr<Object> under = FindTouchTarget(position, 0, TouchKind::Any).object;
  const auto rest = under ? under->Get<TapRest>() : nullptr;
  const auto screen = under && !TakesEach(*under) ? under->GetAbove<NewOnScreen>() : nullptr;
  return (rest && rest->Rests()) || (screen && screen->IsNew()) || IsSecond(position, under);
}
[[maybe_unused]] const bool listens = [] {
  InputDevice::IsUnwanted = IsUnwanted;
  return true;
}();

}  // namespace

void Taps::Remember(const Touch& touch) { Last() = {touch.position, Time::Real(), touch.pressed, touch.onWorld}; }

void TapRest::Begin(float seconds) { m_end = Time::Real() + seconds; }
void TapRest::Disabled() { m_hidden = Time::Real(); }
void TapRest::Enabled() {
  if (m_hidden != Time::Real()) End();  // else its screen is only being drawn
}
bool TapRest::Rests() const { return Time::Real() < m_end; }

void NewOnScreen::Enabled() { m_since = Time::Real(); }
bool NewOnScreen::IsNew() const { return Time::Real() - m_since < kGlance; }

COMPONENT(Curtain)
COMPONENT(FastTaps)
COMPONENT(NewOnScreen)
COMPONENT(TapRest)

}  // namespace engine

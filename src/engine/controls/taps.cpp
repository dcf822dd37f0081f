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

// Seconds in which the player could see what is on the screen. While the game hangs, because a large screen opens, it
// sees nothing new: of such a frame only a part counts.
double g_seen = 0;
const FrameStep clock(Step::Tweens, [] {
  constexpr float Most = 0.1f;
  g_seen += std::min(Time::RealFrame(), Most);
});

struct Tap {
  Vector2 position;
  double end = -kDoubleTap;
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
  if (g_seen - first.end >= kDoubleTap || (position - first.position).Length() > samePlace) return false;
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

void Taps::Remember(const Touch& touch) { Last() = {touch.position, g_seen, touch.pressed, touch.onWorld}; }

void TapRest::Begin(float seconds, WhenHidden whenHidden) {
  m_end = Time::Real() + seconds;
  m_whenHidden = whenHidden;
}
void TapRest::Disabled() { m_hidden = Time::Real(); }
void TapRest::Enabled() {
  const bool isAnew = m_hidden != Time::Real();  // else its screen is only being drawn
  if (isAnew && m_whenHidden == WhenHidden::Ends) End();
}
bool TapRest::Rests() const { return Time::Real() < m_end; }

void NewOnScreen::Enabled() { m_since = g_seen; }
bool NewOnScreen::IsNew() const { return g_seen - m_since < kGlance; }

COMPONENT(Curtain)
COMPONENT(FastTaps)
COMPONENT(NewOnScreen)
COMPONENT(TapRest)

}  // namespace engine

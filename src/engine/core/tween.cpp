/*
 * Changes an object's place, scale, turn, alpha, colour or width over game time. The functions
 * that start a tween set `from` and `to` and call Begin, which resets the run. Step then measures
 * the time passed, Advance turns it into a factor between 0 and 1, Apply bends that by ease and
 * curve, and the Update of the kind writes the mixed value to the object. m_running stays true in
 * a run that was switched off midway, and Enabled and Play use it to tell such a run from an ended
 * one.
 */
#include "engine/core/tween.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"

namespace engine {
namespace {
constexpr double kTick = 1e-6;  // as with waits: a rounding error must not cost a frame

// The end is returned as it is, since a + (b - a) may differ from b after rounding.
float Mix(float a, float b, float t) { return t == 1 ? b : a + (b - a) * t; }  // t may leave 0…1: curves may overshoot
Vector3 Mix(const Vector3& a, const Vector3& b, float t) {
  return {Mix(a.x, b.x, t), Mix(a.y, b.y, t), Mix(a.z, b.z, t)};
}
Color Mix(const Color& a, const Color& b, float t) {
  return {Mix(a.r, b.r, t), Mix(a.g, b.g, t), Mix(a.b, b.b, t), Mix(a.a, b.a, t)};
}

// Searches in the same order as SetAlpha, so that a fade starts from the alpha of the very thing
// it will change.
float AlphaOf(const Object& o) {
  if (auto widget = o.Get<Widget>()) return widget->Alpha();
  if (auto panel = o.Get<DrawPanel>()) return panel->Alpha();
  auto below = o.GetBelow<Widget>();
  return below ? below->Alpha() : 1;
}
void SetAlpha(const Object& o, float alpha) {
  if (auto widget = o.Get<Widget>()) widget->SetAlpha(alpha);
  else if (auto panel = o.Get<DrawPanel>()) panel->SetAlpha(alpha);
  else if (auto below = o.GetBelow<Widget>()) below->SetAlpha(alpha);
}
// The same angle, at most half a turn away from `other`.
float Near(float angle, float other) { return other + std::remainder(angle - other, 360.0f); }

// GetOrAdd keeps one tween of each kind on an object. The ends must be set before Begin, which
// already applies the target when seconds is 0 or less.
template <class T, class V>
base::Ptr<Tween> BeginFrom(base::Ptr<Object> object, float seconds, const V& from, const V& to) {
  auto tween = object->GetOrAdd<T>();
  tween->from = from;
  tween->to = to;
  tween->Begin(seconds);
  return tween;
}
}  // namespace

base::Ptr<Tween> Tween::Position(base::Ptr<Object> object, float seconds, const Vector3& target) {
  return BeginFrom<TweenPosition>(object, seconds, object->LocalPosition(), target);
}
base::Ptr<Tween> Tween::Scale(base::Ptr<Object> object, float seconds, const Vector3& target) {
  return BeginFrom<TweenScale>(object, seconds, object->LocalScale(), target);
}
base::Ptr<Tween> Tween::Rotation(base::Ptr<Object> object, float seconds, const Vector3& euler) {
  Vector3 now = object->LocalEuler();
  // Takes the shorter way round: from 350 to 10 degrees, Near gives 10 + remainder(340, 360) =
  // -10, a turn of 20 degrees instead of 340.
  Vector3 from{Near(now.x, euler.x), Near(now.y, euler.y), Near(now.z, euler.z)};
  return BeginFrom<TweenRotation>(object, seconds, from, euler);
}
base::Ptr<Tween> Tween::Alpha(base::Ptr<Object> object, float seconds, float target) {
  return BeginFrom<TweenAlpha>(object, seconds, AlphaOf(*object), target);
}
base::Ptr<Tween> Tween::Width(base::Ptr<Object> object, float seconds, int target) {
  auto widget = object->Get<Widget>();
  return BeginFrom<TweenWidth>(object, seconds, widget ? widget->Width() : target, target);
}

void Tween::Begin(float length) {
  started.Clear();
  finished.Clear();
  seconds = length;
  delay = 0;
  ease = Ease::Linear;
  curve = {};
  repeat = Repeat::Once;
  m_forward = m_running = m_byCode = true;
  m_begun = false;
  m_factor = m_waited = m_ahead = 0;
  m_seen = Time::Now();
  // Only the value is set here; started and finished still come from Step, where Advance ends such
  // a run at once.
  if (length <= 0) Apply(1, true);
  SetEnabled(true);
  if (IsActive()) Wake();
}

// Switching it on restarts it, unless it was stopped midway.
void Tween::Enabled() {
  if (!std::exchange(m_running, true)) {
    m_factor = m_forward ? 0 : 1;
    m_waited = m_ahead = 0;
    m_begun = false;
  }
  m_seen = Time::Now();
  Wake();
}
void Tween::Play(bool forward) {
  m_forward = forward;
  // m_running must be true before SetEnabled, or Enabled() would take the run for an ended one and
  // move m_factor back to its beginning. After an ended run the delay is waited for again.
  if (!std::exchange(m_running, true)) {
    m_waited = m_ahead = 0;
    m_begun = false;
  }
  m_seen = Time::Now();
  SetEnabled(true);
  if (IsActive()) Wake();
}
void Tween::Reset() {
  m_factor = m_forward ? 0 : 1;
  m_waited = m_ahead = 0;
  m_begun = false;
  m_seen = Time::Now();
  Apply(m_factor, false);
}

void Tween::Apply(double factor, bool last) {
  auto t = static_cast<float>(factor);
  // Two parabolas that meet at 0.5: 0.25 becomes 0.125 and 0.75 becomes 0.875.
  if (ease == Ease::InOut) t = t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
  if (!curve.Empty()) t = curve.At(t);
  Update(t, last);
}

bool Tween::Advance(double passed) {
  // Without a length the step is 2, more than the whole way. The tolerance is in seconds, so it is
  // divided by the length like the step.
  double step = seconds > 0 ? passed / seconds : 2, tick = seconds > 0 ? kTick / seconds : 0;
  m_factor += m_forward ? step : -step;
  switch (repeat) {
    case Repeat::Once: return m_forward ? m_factor >= 1 - tick : m_factor <= tick;
    // Keeps the fraction in both directions: 1.25 becomes 0.25, and -0.25 becomes 0.75.
    case Repeat::Loop: m_factor -= std::floor(m_factor); return false;
    case Repeat::PingPong:
      // Folds an overshoot back, even one of several rounds: 1.2 becomes 0.8 going backwards, 2.3
      // becomes 0.3 going forwards.
      if (m_factor < 0 || m_factor > 1) {
        double turns = std::fmod(std::abs(m_factor), 2.0);
        m_forward = turns <= 1;
        m_factor = turns > 1 ? 2 - turns : turns;
      }
      return false;
  }
  return false;
}

bool Tween::Step() {
  double passed = Time::Now() - std::exchange(m_seen, Time::Now());
  if (!m_begun) {
    m_waited += passed;
    if (m_waited < delay - kTick) return true;
    m_begun = true;
    // Time beyond the delay counts for the movement: with a delay of 0.5 and 0.53 waited, 0.03 is
    // left.
    passed = std::max(0.0, m_waited - static_cast<double>(delay));
    // A tween already moves in its first frame, so that one restarted in every frame moves at all. It ends no earlier.
    if (passed == 0) m_ahead = static_cast<double>(Time::Frame());
    started();
    // A handler may have switched the tween off or begun it anew, which clears m_begun; the old
    // `passed` must not move the new run.
    if (!IsActive() || !m_begun) return IsActive();
  }
  if (!Advance(passed)) {
    // The lead is added only to what is shown, not to m_factor, so the end comes at its proper
    // time.
    double ahead = repeat == Repeat::Once && seconds > 0 ? m_ahead / seconds : 0;
    Apply(std::clamp(m_factor + (m_forward ? ahead : -ahead), 0.0, 1.0), false);
    return true;
  }
  m_factor = m_forward ? 1 : 0;
  m_running = false;
  Apply(m_factor, true);
  // Switched off before the handlers run: afterwards it would stop a tween that a handler has just
  // begun again.
  if (!m_running) SetEnabled(false);
  finished();
  return m_running;  // a handler may have started it again
}

void TweenPosition::Update(float factor, bool) { object->SetLocalPosition(Mix(from, to, factor)); }
void TweenScale::Update(float factor, bool) { object->SetLocalScale(Mix(from, to, factor)); }
void TweenRotation::Update(float factor, bool) { object->SetLocalEuler(Mix(from, to, factor)); }
void TweenAlpha::Update(float factor, bool) { SetAlpha(*object, Mix(from, to, factor)); }
void TweenColour::Update(float factor, bool) {
  if (auto widget = object->GetBelow<Widget>()) widget->SetColour(Mix(from, to, factor));
}
void TweenWidth::Update(float factor, bool) {
  float width = Mix(static_cast<float>(from), static_cast<float>(to), factor);
  if (auto widget = object->Get<Widget>()) widget->SetWidth(static_cast<int>(std::lround(width)));
}

base::Ptr<TweenTransform> TweenTransform::Begin(base::Ptr<Object> object, float seconds, base::Ptr<Object> from,
                                                base::Ptr<Object> to) {
  auto tween = object->GetOrAdd<TweenTransform>();
  tween->from = from;
  tween->to = to;
  tween->m_startKnown = false;
  tween->Tween::Begin(seconds);
  return tween;
}
void TweenTransform::Update(float factor, bool last) {
  if (!to) return;
  // The start is taken at the first update, thus after the delay, and not in Begin.
  if (!m_startKnown) {
    m_position = object->Position();
    m_rotation = object->Rotation();
    m_scale = object->LocalScale();
    m_startKnown = true;
  }
  object->SetPosition(Mix(from ? from->Position() : m_position, to->Position(), factor));
  object->SetRotation(factor == 1 ? to->Rotation()
                                  : Slerp(from ? from->Rotation() : m_rotation, to->Rotation(), factor));
  object->SetLocalScale(Mix(from ? from->LocalScale() : m_scale, to->LocalScale(), factor));
  if (last && parentWhenFinished) object->SetParent(to);
  if (last) m_startKnown = false;
}

template <class T>
static void DescribeTween(Describe<T>& type) {
  type.Member("seconds", &T::seconds).Member("delay", &T::delay).Member("ease", &T::ease);
  type.Member("curve", &T::curve).Member("repeat", &T::repeat);
  type.Member("from", &T::from).Member("to", &T::to);
  // Reads BegunByCode and writes through Rest: true switches the tween off, false changes nothing.
  type.Property("resting", &T::BegunByCode, &T::Rest);
  type.Member("PlayForward", &T::PlayForward).Member("PlayBackward", &T::PlayBackward).Member("Reset", &T::Reset);
}
DESCRIBE(TweenPosition) { DescribeTween(type); }
DESCRIBE(TweenScale) { DescribeTween(type); }
DESCRIBE(TweenRotation) { DescribeTween(type); }
DESCRIBE(TweenAlpha) { DescribeTween(type); }
DESCRIBE(TweenColour) { DescribeTween(type); }
DESCRIBE(TweenWidth) { DescribeTween(type); }
DESCRIBE(TweenTransform) {
  DescribeTween(type);
  type.Member("parentWhenFinished", &T::parentWhenFinished);
}

}  // namespace engine

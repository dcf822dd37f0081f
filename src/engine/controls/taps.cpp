#include "engine/controls/taps.h"

#include <algorithm>
#include <vector>

#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/slide.h"
#include "engine/controls/touch_target.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "engine/widgets/cover.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"

namespace engine {
namespace {

// In seconds:
constexpr float kGlance = 0.25f;     // nobody can see a window and tap it sooner …
constexpr float kToDecide = 0.4f;    // … nor decide to pay there
constexpr float kDoubleTap = 0.35f;  // a second tap that comes sooner belongs to the first
constexpr float kPause = 1;          // after it the player has looked again, and means what is shown
constexpr float kNoticed = 1.5f;     // by then even a hasty player sees that the window has gone

// Seconds in which the player could see what is on the screen. While a large screen opens, the game hangs and shows
// nothing new, so only a part of such a frame counts.
double g_seen = 0;
const FrameStep clock(Step::Tweens, [] {
  constexpr float Most = 0.1f;
  g_seen += std::min(Time::RealFrame(), Most);
});

bool TakesEach(const Object& thing) { return thing.Get<FastTaps>() || thing.Get<Input>(); }
bool Pays(const Object& thing) {
  const auto costly = thing.Get<Costly>();
  return costly && costly->IsActive();
}
bool IsSame(const Object& thing) {  // whether it still means the same as when it was tapped
  const auto costly = thing.Get<Costly>();
  return !costly || costly->IsSame();
}
base::Ptr<Object> ObjectAt(Vector2 position) { return FindTouchTarget(position, 0, TouchKind::Any).object; }

// --- the first rule: nothing is tapped before it can have been seen

bool IsNew(const Object& thing) {
  const auto screen = thing.GetAbove<NewOnScreen>();
  if (!screen || TakesEach(thing)) return false;
  return Pays(thing) ? screen->PageSeen() < kToDecide : screen->Seen() < kGlance;
}

// --- the second rule: further taps mean what was tapped first

// In pixels. Empty for a thing taller than half the screen: two taps on that may aim at different spots.
Rect AreaOf(const Object& thing) {
  const auto camera = Pointer::Camera();
  const Bounds box = thing.Get<Collider>()->Box();
  const Vector2 low = camera->WorldToScreen(thing.ToWorld(box.low)).XY();
  const Vector2 size = camera->WorldToScreen(thing.ToWorld(box.high)).XY() - low;
  return size.y > static_cast<float>(Screen::Height()) / 2 ? Rect() : Rect{low.x, low.y, size.x, size.y};
}

// A thing that the player has tapped. Further taps mean it until a pause or a tap on something elsewhere.
struct Aim {
  base::Ref<Object> thing;  // null: the world
  Vector2 spot;
  Rect area = thing ? AreaOf(*thing) : Rect();  // two thumbs never tap the same spot of a button
  bool isWorld = !thing;
  bool strikes = thing && thing->Get<FastTaps>() && !thing->Get<Curtain>();  // the player fights, and doesn't look
  bool hidesHud = thing && (thing->Get<FastTaps>() || thing->GetAbove<NewOnScreen>());
  double heard = g_seen, latest = g_seen;  // times of the tap that counted, and of the latest tap there

  bool IsAt(Vector2 position) const {
    const float away = (position - spot).Length(), height = static_cast<float>(Screen::Height());
    return away <= height / 18 || (away <= height / 4 && area.Contains(position));
  }
  bool IsStillThere() const {
    const auto now = ObjectAt(spot);
    return now ? thing == now : isWorld;
  }
};
std::vector<Aim>& Aims() {
  static std::vector<Aim> all;
  std::erase_if(all, [](const Aim& aim) { return g_seen - aim.latest >= kPause; });
  return all;
}

// Whether another tap there may mean the object that lies there now.
bool MayMean(const Aim& aim, base::Ptr<Object> now) {
  const double since = g_seen - aim.heard;
  if (now && aim.thing == now) return TakesEach(*now) || (since >= kDoubleTap && IsSame(*now));
  if (aim.IsStillThere()) return true;  // nothing has covered it: `now` is its neighbour
  if (!now) return since >= kNoticed;
  const auto screen = now->GetAbove<NewOnScreen>();
  const bool isSurprise = aim.strikes && screen && !screen->isAsked && !TakesEach(*now);
  if (isSurprise || Pays(*now)) return false;
  return since >= (!screen && aim.hidesHud ? kNoticed : kDoubleTap);
}

double g_latest = -kPause;  // the time of the latest tap anywhere, ignored or not

bool IsAgain(Vector2 position) {
  return std::ranges::any_of(Aims(), [=](const Aim& aim) { return aim.IsAt(position); });
}

// Notes a tap there, ignored or not.
void GoOn(Vector2 position) {
  const bool strikes = std::ranges::any_of(Aims(), [=](const Aim& aim) { return aim.strikes && aim.IsAt(position); });
  for (Aim& aim : Aims())
    if (aim.IsAt(position) || (strikes && aim.strikes)) aim.latest = g_seen;
  g_latest = g_seen;
}

bool Rests(const Object& thing) {
  const auto rest = thing.Get<TapRest>();
  return rest && rest->Rests();
}
bool IsUnwanted(Vector2 position) {
  const auto now = Slide::MeantAt(position, ObjectAt(position));
  return (now && (IsNew(*now) || Rests(*now))) ||
         std::ranges::any_of(Aims(), [&](const Aim& aim) { return aim.IsAt(position) && !MayMean(aim, now); });
}

// A tap that comes too early is ignored, but still meant the object there: the next tap on it counts.
void Drop(Vector2 position) {
  const bool isAgain = IsAgain(position);
  GoOn(position);
  if (isAgain) return;
  const auto thing = ObjectAt(position);
  if (const auto costly = thing ? thing->Get<Costly>() : nullptr) costly->StandForTheSame();
  Aims().push_back({.thing = thing, .spot = position, .heard = g_seen - kNoticed});
}

[[maybe_unused]] const bool listens = [] {
  InputDevice::IsUnwanted = IsUnwanted;
  InputDevice::Dropped = Drop;
  return true;
}();

}  // namespace

static std::string TextsOf(const Object& thing) {
  std::string text;
  for (const auto& label : thing.AllBelow<Label>())
    if (label->IsActive()) text += label->Text() == "0" ? "free" : label->Text();
  return text;
}
// Its texts without numbers: other words mean that it does something else, or is no longer free.
std::string Costly::Meaning() const {
  std::string words = TextsOf(*object);
  std::erase_if(words, [](char c) { return c >= '0' && c <= '9'; });
  return words + takes;
}

bool Taps::IsStillMeant(const Touch& touch, bool hasMoved) {
  if (hasMoved && IsUnwanted(touch.position)) return false;  // a tap that slides
  return !Rests(*touch.pressed) && IsSame(*touch.pressed);
}
bool Taps::DoesNothing(const Object& tapped) {
  const auto hearsNothing = [](auto& part) {
    const Component* one = part.get();
    return dynamic_cast<const Widget*>(one) || dynamic_cast<const Collider*>(one) ||
           dynamic_cast<const DragScroll*>(one) || dynamic_cast<const Cover*>(one);
  };
  return tapped.Get<Curtain>() || std::ranges::all_of(tapped.Components(), hearsNothing);
}

void Taps::Remember(const Touch& touch) {
  const bool isAgain = IsAgain(touch.position);
  GoOn(touch.position);
  const auto thing = touch.pressed.Get();
  const bool hides = thing && (thing->Get<FastTaps>() || thing->Get<Cover>());  // a conversation, or the loading screen
  if (thing ? DoesNothing(*thing) && !hides : !touch.onWorld) return;
  const bool looks = thing && !isAgain;  // the player has looked at the screen again
  std::erase_if(Aims(), [&](const Aim& aim) { return aim.thing == thing || (looks && !aim.strikes); });
  Aims().push_back({.thing = thing, .spot = touch.position});
}

void Taps::AwaitPause(const Object& screen) {
  for (auto& payment : screen.AllBelow<Costly>()) payment->object->GetOrAdd<TapRest>()->AwaitPause();
}

float Taps::Pause() { return static_cast<float>(g_seen - g_latest); }

void TapRest::Begin(float seconds, WhenHidden whenHidden) {
  m_end = Time::Real() + seconds;
  m_whenHidden = whenHidden;
}
void TapRest::AwaitPause() { m_changed = g_seen; }
void TapRest::End() { m_end = m_changed = -1; }
void TapRest::Disabled() { m_hidden = Time::Real(); }
void TapRest::Enabled() {
  const bool isAnew = m_hidden != Time::Real();  // otherwise its screen is only being refilled
  if (isAnew && m_whenHidden == WhenHidden::Ends) End();
}
bool TapRest::Rests() const {
  const bool isNew = g_seen - m_changed < kToDecide;
  const auto meansTheLast = [&](const Aim& aim) { return aim.heard <= m_changed; };
  return Time::Real() < m_end || isNew || std::ranges::any_of(Aims(), meansTheLast);
}

void Curtain::Pressed(bool down) {
  const Vector2 spot = Pointer::Touch().position;
  if (!down || !isSeenThrough || IsAgain(spot)) return;
  const auto behind = FindTouchTarget(spot, 0, TouchKind::Any, object.Get()).object;
  if (!behind || Pays(*behind)) return;
  m_tapped = behind;
  m_spot = spot;
}
void Curtain::DragStarted() { m_tapped = nullptr; }
void Curtain::Disabled() {
  constexpr int Finger = kMouseTouch - 1;
  const auto tapped = std::exchange(m_tapped, {});
  if (!tapped || ObjectAt(m_spot) != tapped.Get()) return;
  InputDevice::FeedTouch(Finger, TouchPhase::Began, m_spot);
  InputDevice::FeedTouch(Finger, TouchPhase::Ended, m_spot);
}

void NewOnScreen::Enabled() { m_since = m_page = g_seen; }
void NewOnScreen::TurnPage() { m_page = g_seen; }
float NewOnScreen::Seen() const { return static_cast<float>(g_seen - m_since); }
float NewOnScreen::PageSeen() const { return static_cast<float>(g_seen - m_page); }

void TurnsPage::Clicked() {
  if (const auto screen = object->GetAbove<NewOnScreen>()) screen->TurnPage();
}

COMPONENT(Costly)
COMPONENT(Curtain, isSeenThrough)
COMPONENT(FastTaps)
COMPONENT(NewOnScreen)
COMPONENT(TapRest)
COMPONENT(TurnsPage)

}  // namespace engine

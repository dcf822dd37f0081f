#include "engine/controls/taps.h"

#include <algorithm>
#include <vector>

#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/controls/touch_target.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "engine/widgets/label.h"

namespace engine {
namespace {

constexpr float kDoubleTap = 0.35f;  // seconds from the first tap's end to the second one's begin
constexpr float kGlance = 0.25f;     // nobody sees and taps a thing sooner
constexpr float kRhythm = 1;         // who taps the same place again within so many seconds goes on
constexpr float kLookUp = 0.6f;      // who strikes sees by then what has come up by itself …
constexpr float kNoticed = 1.5f;     // … and who taps a talk away, that it is over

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
  float holds = 0;         // for so many seconds the next tap there doesn't mean the world behind it …
  bool coversHud = false;  // … nor the HUD
};
Tap& Last() {
  static Tap last;
  return last;
}

// Taps at one place, each soon after the last one. They are meant for what lay there at the first of them.
struct Run {
  base::Ref<Object> first;        // none: the world, or they have hit something else since
  std::string words;              // on it, then
  base::Ref<NewOnScreen> screen;  // on which it lies; none in the world and on the HUD
  std::vector<Vector2> places;    // more than one for who strikes with several buttons
  double latest = -kRhythm;       // tap, heard or not
  bool isHabit = false;           // it strikes, or has hit the first again: it doesn't look
} g_run;

bool IsSamePlace(Vector2 a, Vector2 b) { return (a - b).Length() <= static_cast<float>(Screen::Height()) / 18; }
bool GoesOn() { return g_seen - g_run.latest < kRhythm; }
bool GoesOn(Vector2 position) {
  return GoesOn() && std::ranges::any_of(g_run.places, [&](Vector2 place) { return IsSamePlace(position, place); });
}

// What a button says, but for numbers: with other words it does something else, or is no longer free.
std::string WordsOn(const Object& object) {
  std::string words;
  for (const auto& label : object.AllBelow<Label>())
    if (label->IsActive()) words += label->Text() == "0" ? "free" : label->Text();
  std::erase_if(words, [](char c) { return c >= '0' && c <= '9'; });
  return words;
}

Run BeginRun(base::Ptr<Object> first, Vector2 position) {
  if (!first) return {.places = {position}};
  return {first, WordsOn(*first), first->GetAbove<NewOnScreen>(), {position}};
}
// Somebody who doesn't look goes on with what it did.
void GoOnUnheard(Vector2 position) {
  if (!GoesOn(position) && !(g_run.isHabit && GoesOn()))
    g_run = BeginRun(FindTouchTarget(position, 0, TouchKind::Any).object, position);
  g_run.latest = g_seen;
}

bool TakesEach(const Object& object) { return object.Get<FastTaps>() || object.Get<Input>(); }

bool IsMeantForAnother(Vector2 position, const Object& under) {
  const auto screen = under.GetAbove<NewOnScreen>();
  const bool isSurprise = g_run.isHabit && screen && !screen->isAsked && g_run.screen != screen;
  const bool isFirst = g_run.first == &under && g_run.words == WordsOn(under);
  if (GoesOn(position)) return !isFirst && (isSurprise || under.Get<Costly>());
  return isSurprise && g_seen - Last().end < kLookUp && screen->Seen() < kLookUp;
}

bool IsBehind(const Tap& last, base::Ptr<Object> under) {
  if (!under) return true;
  const bool isGone = !last.object || !last.object->ActiveInScene();
  return last.coversHud && isGone && !under->GetAbove<NewOnScreen>() && !TakesEach(*under);
}
bool IsSecond(Vector2 position, base::Ptr<Object> under) {
  const Tap& first = Last();
  if (!IsSamePlace(position, first.position)) return false;
  const double since = g_seen - first.end;
  if (IsBehind(first, under) && since < first.holds && GoesOn()) return true;
  return under && since < kDoubleTap && (first.object != under || !TakesEach(*under));
}

bool IsUnwanted(Vector2 position) {
  const base::Ptr<Object> under = FindTouchTarget(position, 0, TouchKind::Any).object;
  if (IsSecond(position, under)) return true;
  if (!under) return false;
  if (const auto rest = under->Get<TapRest>(); rest && rest->Rests()) return true;
  if (TakesEach(*under)) return false;
  const auto screen = under->GetAbove<NewOnScreen>();
  return (screen && screen->Seen() < kGlance) || IsMeantForAnother(position, *under);
}
[[maybe_unused]] const bool listens = [] {
  InputDevice::IsUnwanted = IsUnwanted;
  InputDevice::Dropped = GoOnUnheard;
  return true;
}();

}  // namespace

void Taps::Remember(const Touch& touch) {
  const auto& tapped = touch.pressed;
  const bool isFast = tapped && tapped->Get<FastTaps>(), isCurtain = tapped && tapped->Get<Curtain>();
  // Who taps a window away and taps on means nothing behind it. Of a talk nobody knows which page is the last one. The
  // ground is tapped as fast as one likes.
  const float holds = touch.onWorld ? 0 : isFast ? kNoticed : tapped && !isCurtain ? kRhythm : kDoubleTap;
  Last() = {touch.position, g_seen, tapped, holds, isFast || (tapped && tapped->GetAbove<NewOnScreen>())};
  if (!touch.onWorld && (!tapped || isCurtain) && !isFast) return GoOnUnheard(touch.position);
  const bool goesOn = GoesOn(touch.position), isSame = goesOn && g_run.first == tapped;
  if (!goesOn && isFast && g_run.isHabit && GoesOn()) g_run.places.push_back(touch.position);
  else if (!goesOn) g_run = BeginRun(tapped.Get(), touch.position);
  else if (!isSame) g_run.first = nullptr;  // back at the first, it may buy something else there
  // The pages of a talk lead to what comes next.
  g_run.isHabit |= (isFast || isSame) && !isCurtain;
  g_run.latest = g_seen;
}

void Costly::StandForAnother() {
  if (g_run.first == object) g_run.first = nullptr;
}
void Costly::StandForTheSame() {
  if (g_run.first == object) g_run.words = WordsOn(*object);
}

float Taps::Pause() { return static_cast<float>(g_seen - g_run.latest); }

void TapRest::Begin(float seconds, WhenHidden whenHidden) {
  m_end = Time::Real() + seconds;
  m_whenHidden = whenHidden;
}
void TapRest::AwaitPause() {
  m_awaitsPause = true;
  m_since = g_seen;
}
void TapRest::End() {
  m_end = 0;
  m_awaitsPause = false;
}
void TapRest::Disabled() { m_hidden = Time::Real(); }
void TapRest::Enabled() {
  const bool isAnew = m_hidden != Time::Real();  // else its screen is only being drawn
  if (isAnew && m_whenHidden == WhenHidden::Ends) End();
}
bool TapRest::Rests() const {
  return Time::Real() < m_end || (m_awaitsPause && g_seen - std::max(m_since, g_run.latest) < kRhythm);
}

void NewOnScreen::Enabled() { m_since = g_seen; }
float NewOnScreen::Seen() const { return static_cast<float>(g_seen - m_since); }

COMPONENT(Costly)
COMPONENT(Curtain)
COMPONENT(FastTaps)
COMPONENT(NewOnScreen)
COMPONENT(TapRest)

}  // namespace engine

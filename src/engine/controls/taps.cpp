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

constexpr float kDoubleTap = 0.35f;  // seconds from the first tap's end to the second one's begin
constexpr float kGlance = 0.25f;     // nobody sees and taps a thing sooner …
constexpr float kRhythm = 1;         // who taps the same place again within so many seconds goes on
constexpr float kToDecide = 0.4f;    // … nor chooses sooner what can't be undone …
constexpr float kToPay = 0.8f;       // … nor reads sooner what it would cost …
constexpr float kToPayMoney = 1.5f;  // … least of all in real money
constexpr float kLookUp = 0.6f;      // who strikes sees by then what has come up by itself …
constexpr float kNoticed = 1.5f;     // … and who taps something away, that it has gone

// Seconds in which the player could see what is on the screen. While the game hangs, because a large screen opens, it
// sees nothing new: of such a frame only a part counts.
double g_seen = 0;
const FrameStep clock(Step::Tweens, [] {
  constexpr float Most = 0.1f;
  g_seen += std::min(Time::RealFrame(), Most);
});

double g_uncovered = 0;      // the latest screen that hid others has gone
double g_arrived = 0;        // the latest loading screen has gone
double g_latest = -kRhythm;  // tap anywhere, heard or not
struct {
  double begin = 0, end = 0;
} g_pause;                   // the latest one in which no finger tapped
double g_struck = -kRhythm;  // the latest of somebody who strikes, or taps the same again: it doesn't look

// The latest tap that wasn't heard on something new, which only chooses or opens.
struct {
  Vector2 spot;
  double latest = -kRhythm;  // tap since then; nothing was heard in between
  bool IsRecent() const { return g_seen - latest < kRhythm; }
} g_vain;

// A thing that was tapped. Who taps on where it lay means it.
struct Tapped {
  base::Ref<Object> thing;        // none: the world
  base::Ref<NewOnScreen> screen;  // on which it lies; none in the world and on the HUD
  Vector2 spot;
  Rect area;                                // in pixels: two thumbs never tap the same spot of a button
  std::vector<base::Ref<Object>> payments;  // that lay on it: who has missed a button by a little means that next
  // For so many seconds after it has gone nobody means what lies behind it.
  float coversWorld = 0, coversHud = kDoubleTap, coversWindow = kDoubleTap;
  bool isFast = false, isStruck = false;
  bool isLeft = false;  // something elsewhere was tapped since: it has looked, unless it strikes with two thumbs
  double heard = -kNoticed, latest = g_seen;  // tap there

  bool IsAt(Vector2 position) const {
    const float away = (position - spot).Length(), height = static_cast<float>(Screen::Height());
    return away <= height / 18 || (away <= height / 4 && area.Contains(position));
  }
  bool IsOver() const { return g_seen - (isStruck && !isLeft ? g_struck : latest) >= kRhythm; }
};
std::vector<Tapped>& Latest() {
  static std::vector<Tapped> all;
  std::erase_if(all, [](const Tapped& one) { return one.IsOver(); });
  return all;
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
std::string TextsOf(const Object& thing) {
  std::string text;
  for (const auto& label : thing.AllBelow<Label>())
    if (label->IsActive()) text += label->Text() == "0" ? "free" : label->Text();
  return text;
}
bool TakesEach(const Object& object) { return object.Get<FastTaps>() || object.Get<Input>(); }
bool Pays(const Object& object) {
  const auto costly = object.Get<Costly>();
  return costly && costly->IsActive();
}

// What it costs can't have been read yet.
bool IsUnread(const Object& payment, const NewOnScreen& screen) {
  const double seen = std::min<double>(screen.PageSeen(), g_seen - g_uncovered);
  const auto costly = payment.Get<Costly>();
  return seen < (costly->takesMoney ? kToPayMoney : costly->NamesPrice() ? kToPay : kToDecide);
}

// It has come up by itself over what somebody strikes.
bool IsSurprise(const Tapped& one, const Object& under) {
  const auto screen = under.GetAbove<NewOnScreen>();
  return one.isStruck && screen && !screen->isAsked && one.screen != screen;
}
// It pays, and wasn't there, or not for this.
bool TakesAnother(const Tapped& one, const Object& under) {
  if (!Pays(under)) return false;
  if (one.thing == &under) return !under.Get<Costly>()->IsSame();
  return std::ranges::none_of(one.payments, [&](auto& payment) { return payment == &under; });
}

// The seconds from that tap until a loading screen had gone. Nobody has noticed anything before.
float AfterLoading(const Tapped& one) { return static_cast<float>(std::max(g_arrived - one.heard, 0.0)); }

// For how many seconds after a tap on the one thing another tap there isn't meant for what lies there now.
float Holds(const Tapped& one, base::Ptr<Object> under) {
  constexpr float AsLongAsItTapsOn = 1e9f;
  const bool takesEach = under && TakesEach(*under);
  if (under && !takesEach && IsSurprise(one, *under)) return AsLongAsItTapsOn;
  if (one.isLeft || (takesEach && one.thing == under)) return 0;
  if (!under) return one.coversWorld > 0 ? one.coversWorld + AfterLoading(one) : 0;
  if (TakesAnother(one, *under)) return AsLongAsItTapsOn;
  const bool hasGone = !one.thing || !one.thing->ActiveInScene();
  if (!hasGone) return kDoubleTap;
  const auto screen = under->GetAbove<NewOnScreen>();
  if (!screen) return one.coversHud;
  if (screen == one.screen) return kDoubleTap;
  const bool layBehind = screen->Seen() > static_cast<float>(g_seen - one.heard);  // what the tap has opened didn't
  if (layBehind) return one.coversWindow;
  return under->GetAbove<DragScroll>() ? AsLongAsItTapsOn : kDoubleTap;  // it hasn't looked at the list
}

Rect AreaOf(const Object& thing) {
  const auto camera = Pointer::Camera();
  const Bounds box = thing.Get<Collider>()->Box();
  const Vector2 low = camera->WorldToScreen(thing.ToWorld(box.low)).XY();
  const Vector2 size = camera->WorldToScreen(thing.ToWorld(box.high)).XY() - low;
  const bool isMask = size.y > static_cast<float>(Screen::Height()) / 2;  // nobody aims at a part of it
  return isMask ? Rect() : Rect{low.x, low.y, size.x, size.y};
}

// Who taps a box's shade aims at what lies behind it.
bool IsShade(const Object& thing) { return AreaOf(thing) == Rect(); }

// It pays for what was chosen before, as the player doesn't know yet.
bool IsMistaken(base::Ptr<Object> under) {
  return under && Pays(*under) && g_vain.IsRecent() && !IsShade(*under) && !AreaOf(*under).Contains(g_vain.spot);
}

base::Ptr<Object> MeantAt(Vector2 position) {
  return Slides::MeantAt(position, FindTouchTarget(position, 0, TouchKind::Any).object);
}

bool IsUnwanted(Vector2 position) {
  const auto under = MeantAt(position);
  if (const auto rest = under ? under->Get<TapRest>() : nullptr; rest && rest->Rests()) return true;
  const auto screen = under && !TakesEach(*under) ? under->GetAbove<NewOnScreen>() : nullptr;
  const bool looksUp = screen && !screen->isAsked && g_seen - g_struck < kLookUp;
  if (screen && screen->Seen() < (looksUp ? kLookUp : kGlance)) return true;
  if (screen && Pays(*under) && IsUnread(*under, *screen)) return true;
  if (IsMistaken(under)) return true;
  return std::ranges::any_of(
      Latest(), [&](const Tapped& one) { return one.IsAt(position) && g_seen - one.heard < Holds(one, under); });
}

bool IsAgain(Vector2 position) {
  return std::ranges::any_of(Latest(), [&](const Tapped& one) { return !one.isLeft && one.IsAt(position); });
}

// Who taps on there means the same as before, heard or not. False: it begins.
bool GoOn(Vector2 position) {
  const bool goesOn = IsAgain(position);
  for (Tapped& one : Latest())
    if (one.IsAt(position)) {
      one.latest = g_seen;
      if (one.isStruck) g_struck = g_seen;
    }
  if (g_seen - g_latest >= kRhythm) g_pause = {g_latest, g_seen};
  g_latest = g_seen;
  return goesOn;
}

Tapped Begin(base::Ptr<Object> thing, Vector2 spot) {
  if (!thing) return {.spot = spot};
  Tapped now{.thing = thing, .screen = thing->GetAbove<NewOnScreen>(), .spot = spot, .area = AreaOf(*thing)};
  now.isFast = bool(thing->Get<FastTaps>());
  now.coversWorld = kNoticed;
  if (now.isFast || now.screen) now.coversHud = kNoticed;
  if (now.screen && !now.screen->hides) now.coversWindow = kRhythm;
  for (const Collider* one : Collider::All())
    if (one->object->Get<Costly>() && now.area.Contains(Pointer::PixelOf(*one->object)) &&
        Pointer::Reaches(*one->object))
      now.payments.push_back(one->object);
  return now;
}

void TapInVain(Vector2 position, bool isNew) {
  if (isNew && !g_vain.IsRecent()) g_vain.spot = position;
  if (isNew || g_vain.IsRecent()) g_vain.latest = g_seen;
}

// Who taps too early means what it sees.
void Drop(Vector2 position) {
  const auto under = MeantAt(position);
  const bool goesOn = GoOn(position);
  const bool isChosen = under && (!Pays(*under) || IsShade(*under)) && !Taps::DoesNothing(*under);
  TapInVain(position, !goesOn && isChosen);
  if (goesOn) return;
  if (const auto costly = under ? under->Get<Costly>() : nullptr) costly->StandForTheSame();
  Latest().push_back(Begin(under, position));
}

[[maybe_unused]] const bool listens = [] {
  InputDevice::IsUnwanted = IsUnwanted;
  InputDevice::Dropped = Drop;
  return true;
}();

}  // namespace

// What it says, but for numbers: with other words it does something else, or is no longer free.
std::string Costly::Meaning() const {
  std::string words = TextsOf(*object);
  std::erase_if(words, IsDigit);
  return words + takes;
}
bool Costly::NamesPrice() const {
  const bool isBeside = price && price->ActiveInScene();
  return std::ranges::any_of(TextsOf(*object) + (isBeside ? TextsOf(*price) : ""), IsDigit);
}

bool Taps::IsStillMeant(const Touch& touch, bool hasMoved) {
  if (hasMoved && IsUnwanted(touch.position)) return false;  // a tap that slides
  const auto rest = touch.pressed->Get<TapRest>();
  const auto costly = touch.pressed->Get<Costly>();
  return !(rest && rest->Rests()) && (!costly || costly->IsSame());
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
  const bool goesOn = GoOn(touch.position);
  const auto thing = touch.pressed.Get();
  Tapped now = Begin(thing, touch.position);
  if (!now.isFast && (thing ? DoesNothing(*thing) : !touch.onWorld)) {
    const auto curtain = thing ? thing->Get<Curtain>() : nullptr;
    if (!goesOn && curtain && thing->Get<Cover>()) Latest().push_back(now);  // nobody has seen what it hides
    TapInVain(touch.position, !goesOn && curtain && curtain->isSeenThrough);
    return;
  }
  g_vain.latest = -kRhythm;
  if (thing && !goesOn)
    for (Tapped& one : Latest()) one.isLeft |= !one.isFast;
  const bool isAgain = std::erase_if(
      Latest(), [&](const Tapped& one) { return one.thing == thing && one.IsAt(touch.position) && one.heard >= 0; });
  now.heard = g_seen;
  // The pages of a talk lead to what comes next.
  now.isStruck = thing && (now.isFast || isAgain) && !thing->Get<Curtain>();
  if (now.isStruck) g_struck = g_seen;
  Latest().push_back(now);
}

void Taps::RestPayments(const Object& screen) {
  constexpr float ToSeeIt = 1.5f;
  for (auto& payment : screen.AllBelow<Costly>()) payment->object->GetOrAdd<TapRest>()->Begin(ToSeeIt);
}

void Taps::AwaitPause(const Object& screen) {
  for (auto& payment : screen.AllBelow<Costly>()) payment->object->GetOrAdd<TapRest>()->AwaitPause();
}

float Taps::Pause() { return static_cast<float>(g_seen - g_latest); }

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
  const auto isPause = [&](double begin, double end) { return end - std::max(begin, m_since) >= kRhythm; };
  const bool hasPaused = isPause(g_pause.begin, g_pause.end) || isPause(g_latest, g_seen);
  return Time::Real() < m_end || (m_awaitsPause && !hasPaused);
}

void Curtain::Pressed(bool down) {
  const Vector2 spot = Pointer::Touch().position;
  if (!down || !isSeenThrough || IsAgain(spot)) return;
  m_kept.emplace_back(spot, FindTouchTarget(spot, 0, TouchKind::Any, object.Get()).object);
}
void Curtain::DragStarted() {
  if (!m_kept.empty()) m_kept.pop_back();
}
void Curtain::Disabled() {
  if (object->Get<Cover>()) g_arrived = g_seen;
  int finger = kMouseTouch;
  for (const auto& [spot, thing] : std::exchange(m_kept, {})) {
    if (!thing || Pays(*thing) || FindTouchTarget(spot, 0, TouchKind::Any).object != thing.Get()) continue;
    InputDevice::FeedTouch(--finger, TouchPhase::Began, spot);
    InputDevice::FeedTouch(finger, TouchPhase::Ended, spot);
  }
}

void NewOnScreen::Enabled() { m_since = m_page = g_seen; }
void NewOnScreen::Disabled() {
  if (hides) g_uncovered = g_seen;
}
void NewOnScreen::TurnPage() { m_page = g_seen; }
float NewOnScreen::Seen() const { return static_cast<float>(g_seen - m_since); }
float NewOnScreen::PageSeen() const { return static_cast<float>(g_seen - m_page); }

void TurnsPage::Clicked() {
  if (const auto screen = object->GetAbove<NewOnScreen>()) screen->TurnPage();
}

COMPONENT(Costly, takesMoney, price)
COMPONENT(Curtain, isSeenThrough)
COMPONENT(FastTaps)
COMPONENT(NewOnScreen)
COMPONENT(TapRest)
COMPONENT(TurnsPage)

}  // namespace engine

/*
 * Turns raw input events into a state that holds still for one frame. The Feed functions put
 * events into a queue; Update, meant to run once a frame, clears what lasts one frame and then
 * takes events in order until one has to wait. That one and those behind it stay for the next
 * frame, so a finger's press and release that arrive together are seen in two frames. The
 * remaining functions read the shared state. Nothing is locked, so feeding, updating and reading
 * belong on one thread.
 */
#include "engine/platform/input_device.h"

#include <algorithm>
#include <array>
#include <deque>

#include "engine/platform/window.h"

namespace engine::InputDevice {
namespace {
constexpr std::size_t kMostTouches = 10;

struct Event {
  enum Kind { Finger, MouseMove, MouseButton, WheelTurn, KeyPress, Text, Compose, FocusLost } kind;
  int id = 0;  // finger, button or key
  TouchPhase phase = TouchPhase::Moved;
  Vector2 position;
  float notches = 0;
  std::string text;
};
struct Button {
  bool down = false, held = false, up = false;
  bool Changed() const { return down || up; }
};
struct State {
  std::deque<Event> queue;
  // `pointers` holds the fingers, and the mouse as a touch while button 0 is down; `fingers` is a
  // copy without the mouse. `unwanted` holds touches that IsUnwanted picked out and that haven't
  // slid far enough yet.
  std::vector<DeviceTouch> pointers, fingers, unwanted;
  std::array<Button, 3> buttons;
  std::array<bool, static_cast<std::size_t>(Key::Count)> keys{};
  std::vector<Stroke> strokes;
  std::string composing, clipboard;
  Vector2 mouse;
  float wheel = 0;
};
State& state() {
  static State s;
  return s;
}

DeviceTouch* Find(int id, std::vector<DeviceTouch>& all = state().pointers) {
  auto it = std::find_if(all.begin(), all.end(), [&](auto& t) { return t.id == id; });
  return it == all.end() ? nullptr : &*it;
}
bool IsOver(TouchPhase phase) { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }

// An unwanted touch that slides counts from where the finger came down; its movement follows in the next frame.
bool TakeUnwanted(int id, TouchPhase phase, Vector2 position) {
  auto& s = state();
  DeviceTouch* t = Find(id, s.unwanted);
  if (!t) return true;
  // An unwanted touch keeps its first position, so this is the distance from there. On a screen
  // 900 high, 40 is a stroke and 30 isn't.
  const bool isStroke = (position - t->position).Length() > static_cast<float>(Screen::Height()) / 30;
  if (!isStroke && !IsOver(phase)) return true;
  // The touch begins at its first position, and returning false keeps the event queued. The next
  // frame takes it again as an ordinary pointer event, with the whole way so far as its delta. `t`
  // must be read before erase_if removes its entry.
  if (isStroke) s.pointers.push_back({id, TouchPhase::Began, t->position, {}});
  std::erase_if(s.unwanted, [&](auto& one) { return one.id == id; });
  return !isStroke;
}

// False when the event must wait for the next frame, because the pointer has begun or ended in this one.
bool TakePointer(int id, TouchPhase phase, Vector2 position) {
  auto& s = state();
  DeviceTouch* t = Find(id);
  if (phase == TouchPhase::Began) {
    if (t) return !IsOver(t->phase);  // a second press of a pointer that is down is ignored
    // A finger beyond the limit is dropped, and so are its later events, as neither list knows its
    // id.
    if (id != kMouseTouch && std::count_if(s.pointers.begin(), s.pointers.end(), [](auto& p) {
                               return p.id != kMouseTouch;
                             }) >= static_cast<std::ptrdiff_t>(kMostTouches))
      return true;
    if (Find(id, s.unwanted)) return true;
    const bool isUnwanted = IsUnwanted && IsUnwanted(position);
    (isUnwanted ? s.unwanted : s.pointers).push_back({id, phase, position, {}});
    if (isUnwanted && Dropped) Dropped(position);
    return true;
  }
  if (!t) return TakeUnwanted(id, phase, position);
  if (IsOver(t->phase)) return true;
  // Began must stay visible for a whole frame, so a real movement or an end waits. A move to the
  // same place has nothing to add and is done.
  if (t->phase == TouchPhase::Began) return !IsOver(phase) && position == t->position;
  // Several moves in one frame add up: from 100 to 104 to 110 gives a delta of 10.
  t->delta += position - t->position;
  t->position = position;
  t->phase = phase == TouchPhase::Stationary && t->phase == TouchPhase::Moved ? t->phase : phase;
  return true;
}
bool TakeButton(const Event& e) {
  auto& b = state().buttons[static_cast<std::size_t>(e.id)];
  bool down = e.phase == TouchPhase::Began;
  if (b.held == down) return true;
  if (b.Changed()) return false;
  // Button 0 also drives the pointer kMouseTouch. The pointer goes first: if it has to wait, the
  // button is still unchanged and the whole event can be taken again.
  if (e.id == 0 && !TakePointer(kMouseTouch, e.phase, e.position)) return false;
  b.held = down;
  (down ? b.down : b.up) = true;
  return true;
}
// Ends everything that is held, since the releases may not arrive after the focus is lost. If a
// button's release does arrive, TakeButton ignores it, because `held` is already false. A pointer
// that began in this frame makes the event wait, so that its Began is seen.
bool LetGo() {
  auto& s = state();
  for (auto& t : s.pointers)
    if (t.phase == TouchPhase::Began) return false;
  for (auto& t : s.pointers)
    if (!IsOver(t.phase)) t.phase = TouchPhase::Cancelled;
  for (auto& b : s.buttons) b.up |= std::exchange(b.held, false);
  s.unwanted.clear();
  s.composing.clear();
  return true;
}

// False leaves the event at the front of the queue to be taken again, so a case that returns false
// must not have done anything that a second attempt would repeat.
bool Take(Event& e) {
  auto& s = state();
  switch (e.kind) {
    case Event::Finger: return TakePointer(e.id, e.phase, e.position);
    case Event::MouseMove:
      if (s.buttons[0].held && !TakePointer(kMouseTouch, TouchPhase::Moved, e.position)) return false;
      s.mouse = e.position;
      return true;
    case Event::MouseButton:
      if (!TakeButton(e)) return false;
      s.mouse = e.position;
      return true;
    case Event::WheelTurn: s.wheel += e.notches; return true;
    case Event::KeyPress:
      if (static_cast<Key>(e.id) == Key::Back && BackKey()) return false;  // each press closes one screen
      s.keys[static_cast<std::size_t>(e.id)] = true;
      s.strokes.push_back({static_cast<Key>(e.id), {}});
      return true;
    case Event::Text: s.strokes.push_back({Key::Count, std::move(e.text)}); return true;
    case Event::Compose: s.composing = std::move(e.text); return true;
    case Event::FocusLost: return LetGo();
  }
  return true;
}

}  // namespace

void Update() {
  auto& s = state();
  // Pointers that ended were visible for the last frame. They must go before new events are taken,
  // or a new press with the same id would have to wait.
  std::erase_if(s.pointers, [](auto& t) { return IsOver(t.phase); });
  for (auto& t : s.pointers) {
    t.phase = TouchPhase::Stationary;
    t.delta = {};
  }
  for (auto& b : s.buttons) b.down = b.up = false;
  s.keys.fill(false);
  s.strokes.clear();
  s.wheel = 0;
  while (!s.queue.empty() && Take(s.queue.front())) s.queue.pop_front();

  s.fingers.clear();
  for (auto& t : s.pointers)
    if (t.id != kMouseTouch) s.fingers.push_back(t);
}

const std::vector<DeviceTouch>& Touches() { return state().fingers; }
const std::vector<DeviceTouch>& Pointers() { return state().pointers; }
const DeviceTouch* NewTouch() {  // the newest is the last in the list
  const auto& all = state().pointers;
  return !all.empty() && all.back().phase == TouchPhase::Began ? &all.back() : nullptr;
}
static Button ButtonState(int button) {
  return button >= 0 && button < 3 ? state().buttons[static_cast<std::size_t>(button)] : Button{};
}
bool MouseDown(int button) { return ButtonState(button).down; }
bool MouseHeld(int button) { return ButtonState(button).held; }
bool MouseUp(int button) { return ButtonState(button).up; }
Vector2 MousePosition() { return state().mouse; }
float Wheel() { return state().wheel; }
bool KeyDown(Key key) { return key < Key::Count && state().keys[static_cast<std::size_t>(key)]; }
void Swallow(Key key) {
  // Only KeyDown stops reporting the key; its entry in `strokes` stays.
  if (key < Key::Count) state().keys[static_cast<std::size_t>(key)] = false;
}
const std::vector<Stroke>& Strokes() { return state().strokes; }
std::string_view Composing() { return state().composing; }

void FeedTouch(int id, TouchPhase phase, Vector2 position) {
  // The mouse's pointer comes from button 0 alone, which keeps the two in step.
  if (id != kMouseTouch)
    state().queue.push_back({.kind = Event::Finger, .id = id, .phase = phase, .position = position});
}
void FeedMouse(Vector2 position) { state().queue.push_back({.kind = Event::MouseMove, .position = position}); }
void FeedMouseButton(int button, bool down, Vector2 position) {
  if (button < 0 || button > 2) return;
  state().queue.push_back({.kind = Event::MouseButton,
                           .id = button,
                           .phase = down ? TouchPhase::Began : TouchPhase::Ended,
                           .position = position});
}
void FeedWheel(float notches) { state().queue.push_back({.kind = Event::WheelTurn, .notches = notches}); }
void FeedKey(Key key) {
  if (key < Key::Count) state().queue.push_back({.kind = Event::KeyPress, .id = static_cast<int>(key)});
}
void FeedText(std::string_view utf8) { state().queue.push_back({.kind = Event::Text, .text = std::string(utf8)}); }
void FeedComposing(std::string_view utf8) {
  state().queue.push_back({.kind = Event::Compose, .text = std::string(utf8)});
}
void FeedFocusLost() { state().queue.push_back({.kind = Event::FocusLost}); }

// Both are called from within Update, when a touch begins. While IsUnwanted is null, every touch
// is wanted.
bool (*IsUnwanted)(Vector2 position) = nullptr;
void (*Dropped)(Vector2 position) = nullptr;
TextEntry entry;
// Until these two are replaced, copied text stays within the program.
std::string (*ReadClipboard)() = [] { return state().clipboard; };
void (*WriteClipboard)(const std::string&) = [](const std::string& text) { state().clipboard = text; };

}  // namespace engine::InputDevice

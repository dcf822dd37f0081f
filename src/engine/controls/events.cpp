#include "engine/controls/events.h"

#include <array>

#include "engine/controls/scroll_view.h"
#include "engine/controls/slide.h"
#include "engine/controls/taps.h"
#include "engine/controls/touch_target.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/input_steps.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"

namespace engine {

struct Touches::Slot {
  Touch touch;
  base::Ref<Camera> camera;
  base::Ref<Object> there, meant;  // the object touched first, and the one meant (see Slide)
  TouchPhase phase = TouchPhase::Began;
  bool active = false, tried = false;  // tried: moved far enough, so a drag was attempted
  bool onCurtain = false;
};

struct TouchState {
  std::array<Touches::Slot, 12> slots;  // ten fingers, the mouse and one to spare
  Touch* latest = &slots[0].touch;
  base::Ref<Camera> camera;
  base::Ref<Object> hovered, clicked;
  Vector2 mouse;
  bool hasMouse = false;
};

namespace {
TouchState& state() {
  static TouchState s;
  return s;
}
bool Listening(const base::Ref<Object>& object) { return object && object->ActiveInScene(); }

// How many pixels a touch may move before it can become a drag: for a finger, which trembles more than a mouse, a share
// of the screen's height.
float Slack(int touch) { return touch == kMouseTouch ? 4 : std::max(6.0f, static_cast<float>(Screen::Height()) / 60); }
TouchKind KindOf(int touch) { return touch == kMouseTouch ? TouchKind::Mouse : TouchKind::Finger; }
}  // namespace

// Runs the hook on every active component that the object has now, until the object is gone or hidden.
template <class F>
void Touches::Tell(const base::Ref<Object>& object, F&& hook) {
  if (!Listening(object)) return;
  Object& o = *object;
  for (std::size_t i = 0, n = o.Components().size(); i < n && Listening(object); ++i) {
    Component& c = *o.Components()[i];
    if (c.IsActive()) base::Guarded("touch", [&] { hook(c); });
  }
}

Touches::Slot* Touches::Find(int id) {
  for (auto& s : state().slots)
    if (s.active && s.touch.id == id) return &s;
  return nullptr;
}

Touch* Touches::FindTouch(int id) {
  Slot* s = Find(id);
  return s ? &s->touch : nullptr;
}

void Touches::Press(Slot& s) {
  Touch& t = s.touch;
  t.pressed = t.dragged = t.under;
  constexpr int EveryLayer = -1;  // a curtain counts even while touches are locked
  const auto top = FindTouchTarget(t.position, EveryLayer, KindOf(t.id)).object;
  s.onCurtain = top && top->Get<Curtain>();
  t.onWorld = !t.under && !s.onCurtain;
  base::Ref<Object> object = t.pressed;
  Tell(object, [](Component& c) { c.Pressed(true); });
  if (!Listening(object)) return;
  if (auto listeners = object->Get<Listeners>()) listeners->press(object, true);
}

// A short tap on the curtain is ignored; a longer touch goes on to the world once the curtain has gone.
void Touches::FallOnWorld(Slot& s) {
  constexpr float Resting = 0.3f;  // seconds
  Touch& t = s.touch;
  if (!s.onCurtain || t.under || Time::Real() - t.pressTime < Resting) return;
  s.onCurtain = false;
  t.onWorld = t.falls = true;
}

bool Touches::SendDrag(Slot& s) {
  base::Ref<Object> object = s.touch.dragged;
  Vector2 delta = s.touch.delta;
  bool taken = false;
  Tell(object, [&](Component& c) {
    Component::m_dragIgnored = false;
    c.Dragged(delta);
    taken |= !Component::m_dragIgnored;
  });
  if (!Listening(object)) return taken;
  auto listeners = object->Get<Listeners>();
  if (!listeners || !listeners->drag) return taken;
  listeners->drag(object, delta);
  return true;
}

void Touches::BeginDrag(Slot& s) {
  Touch& t = s.touch;
  t.delta = t.total;  // includes the way so far, or the dragged thing would lag behind the finger
  base::Ref<Object> pressed = t.pressed;
  Tell(t.dragged, [](Component& c) { c.DragStarted(); });  // this may hand the drag over to another object
  t.dragging = SendDrag(s);
  if (!t.dragging && Listening(t.dragged)) {
    // The object ignores the drag: a list cell around it may scroll.
    auto cell = t.dragged->GetAbove<DragScroll>();
    if (cell && cell->IsActive() && cell->object != t.dragged.Get()) {
      t.dragged = cell->object;
      Tell(t.dragged, [](Component& c) { c.DragStarted(); });
      t.dragging = SendDrag(s);
    }
  }
  if (t.dragging || !(t.pressed == pressed)) Tell(pressed, [](Component& c) { c.PressLost(); });
}

void Touches::Move(Slot& s) {
  Touch& t = s.touch;
  if (t.delta == Vector2()) return;
  if (s.tried) {
    if (t.dragging) SendDrag(s);
  } else if (t.total.Length() > Slack(t.id)) {
    s.tried = true;
    BeginDrag(s);
  }
}

// A button that shrinks under the finger must not lose the taps on its edge.
static bool StillOver(const Touch& t, const base::Ref<Camera>& camera) {
  if (t.under == t.pressed) return true;
  if (!camera || t.total.Length() > Slack(t.id)) return false;
  auto collider = t.pressed->Get<Collider>();
  if (!collider || !collider->IsActive()) return false;
  Vector2 centre = camera->WorldToScreen(t.pressed->ToWorld(collider->Centre())).XY();
  return FindTouchTarget(Lerp(t.position, centre, 0.15f), 0, KindOf(t.id)).object == t.pressed.Get();
}

void Touches::Release(Slot& s, bool cancelled) {
  Touch& t = s.touch;
  base::Ref<Object> pressed = t.pressed, dragged = t.dragged, under = t.under;
  bool clicked =
      !cancelled && !t.dragging && Listening(pressed) && Taps::IsStillMeant(t, s.tried) && StillOver(t, s.camera);
  Tell(pressed, [](Component& c) { c.Pressed(false); });
  if (Listening(pressed))
    if (auto listeners = pressed->Get<Listeners>()) listeners->press(pressed, false);

  // A list may have slid under the finger since the press.
  if (clicked && pressed == s.there) t.pressed = pressed = Slide::MeantAt(t.position - t.total, s.there.Get());
  if (clicked || !(cancelled || s.tried)) Taps::Remember(t);  // letting go of the stick is no tap
  if (clicked) {
    if (!pressed->Get<FastTaps>())  // two fingers on a button tap it once
      for (Slot& other : state().slots)
        if (&other != &s && other.touch.pressed == pressed) other.touch.pressed = nullptr;
    state().clicked = pressed;
    Tell(pressed, [](Component& c) { c.Clicked(); });
    if (Listening(pressed))
      if (auto listeners = pressed->Get<Listeners>()) listeners->click(pressed);
    state().clicked = nullptr;
  } else if (s.tried && !cancelled && dragged && !(under == dragged)) {
    Tell(under, [&](Component& c) { c.Dropped(dragged); });
    if (Listening(under))
      if (auto listeners = under->Get<Listeners>()) listeners->drop(under, dragged);
  }
  if (t.dragging) Tell(dragged, [](Component& c) { c.DragEnded(); });
}

void Touches::Hover() {
  auto& st = state();
  Vector2 mouse = InputDevice::MousePosition();
  bool moved = !(mouse == st.mouse);
  st.mouse = mouse;
  st.hasMouse |= moved;
  // The object under a resting mouse may change as well, but a check every few frames is enough.
  if (!st.hasMouse || InputDevice::MouseHeld(0) || (!moved && Time::FrameCount() % 8)) return;
  base::Ref<Object> now = FindTouchTarget(mouse, 0, TouchKind::Mouse).object;
  if (now == st.hovered) return;
  base::Ref<Object> before = std::exchange(st.hovered, now);
  Tell(before, [](Component& c) { c.Hovered(false); });
  Tell(now, [](Component& c) { c.Hovered(true); });
}

void Touches::TurnWheel() {
  float notches = InputDevice::Wheel();
  if (notches == 0) return;
  const auto under = FindTouchTarget(InputDevice::MousePosition(), 0, TouchKind::Mouse).object;
  if (auto view = under ? under->GetAbove<ScrollView>() : nullptr; view && view->IsActive()) view->TurnWheel(notches);
}

void Touches::Step() {
  auto& st = state();
  for (const DeviceTouch& d : InputDevice::Pointers()) {
    Slot* s = Find(d.id);
    if (d.phase == TouchPhase::Began) {
      for (auto& free : st.slots)
        if (!s && !free.active && &free.touch != st.latest) s = &free;
      if (!s) continue;
      *s = {};
      s->active = true;
      s->touch.id = d.id;
      s->touch.pressTime = Time::Real();
    }
    if (!s) continue;
    s->phase = d.phase;
    s->touch.position = d.position;
    s->touch.delta = d.delta;
    s->touch.total += d.delta;
  }
  for (auto& s : st.slots) {
    if (!s.active) continue;
    auto target = FindTouchTarget(s.touch.position, 0, KindOf(s.touch.id));
    if (s.phase == TouchPhase::Began) {
      s.there = target.object;
      s.meant = Slide::MeantAt(s.touch.position, target.object);
    }
    s.touch.under = target.object == s.there.Get() ? s.meant.Get() : target.object;
    if (target.camera) s.camera = target.camera;
    if (s.touch.pressed && !s.touch.pressed->ActiveInScene()) s.touch.pressed = nullptr;  // even if it is shown again
    if (s.touch.dragged && !s.touch.dragged->ActiveInScene()) s.touch.dragged = nullptr;
    FallOnWorld(s);
  }
  Hover();
  for (const DeviceTouch& d : InputDevice::Pointers()) {
    Slot* s = Find(d.id);
    if (!s) continue;
    st.latest = &s->touch;
    if (s->camera) st.camera = s->camera;
    if (d.phase == TouchPhase::Began) Press(*s);
    else Move(*s);
    if (d.phase == TouchPhase::Ended || d.phase == TouchPhase::Cancelled) {
      Release(*s, d.phase == TouchPhase::Cancelled);
      s->active = false;
    }
  }
  TurnWheel();
}

static const FrameStep input(Step::Input, [] {
  InputDevice::Update();
  Touches::Step();
  StepTyping();
  StepJoysticks();
  StepGestures();
});

namespace Pointer {
engine::Touch& Touch() { return *state().latest; }
engine::Touch* Find(int id) { return Touches::FindTouch(id); }
base::Ptr<Object> Clicked() { return state().clicked; }
base::Ptr<engine::Camera> Camera() {
  if (auto& camera = state().camera) return camera;
  auto& all = EventCamera::All();
  return all.empty() ? nullptr : all.front()->Camera();
}
base::Ptr<Object> ObjectAt(Vector2 position, int layerMask) {
  return FindTouchTarget(position, layerMask, TouchKind::Any).object;
}
Vector2 PixelOf(const Object& object) {
  Vector3 middle = object.Position();
  if (const auto parts = object.AllBelow<Collider>(); !parts.empty()) {
    middle = parts.front()->object->ToWorld(parts.front()->Centre());
  } else if (auto widget = object.Get<Widget>()) {
    const Rect area = widget->Area();
    middle = object.ToWorld({area.x + area.width / 2, area.y + area.height / 2, 0});
  }
  const auto camera = EventCamera::All().empty() ? nullptr : EventCamera::All().front()->Camera();
  return camera ? camera->WorldToScreen(middle).XY() : Vector2();
}
bool Reaches(const Object& object) {
  const auto under = ObjectAt(PixelOf(object));
  return under && under->IsBelow(object);
}
Vector3 LocalPoint(const Object& object, Vector2 position) {
  auto camera = Camera();
  if (!camera) return {};
  Ray ray = camera->ScreenRay(position);
  Matrix toLocal = object.World().Inverse();
  Vector3 from = toLocal.Point(ray.origin), along = toLocal.Direction(ray.direction);
  return std::abs(along.z) < 1e-12f ? from : from - along * (from.z / along.z);
}
}  // namespace Pointer

Listeners& Listen(base::Ptr<Object> object) {
  if (!object->Get<Collider>()) object->Add<Collider>();
  return *object->GetOrAdd<Listeners>();
}

}  // namespace engine

/*
 * Turns the device's touches into start, held, swipe and end signals. StepGestures walks the
 * pointers and keeps a Running record for each touch it follows, found again by its id. A touch
 * turned down at its start gets no record, so its later frames are passed over too.
 */
#include "engine/controls/gestures.h"

#include "engine/controls/events.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "engine/platform/input_steps.h"
#include "engine/platform/window.h"

namespace engine {
namespace Gestures {
base::Signal<const Gesture&> touchStart, touchHeld, touchEnd, swipeStart, swipe, swipeEnd;
bool ignoreWidgets = true;
}  // namespace Gestures

namespace {
struct Running {
  Gesture gesture;
  double began = 0;
  bool swiping = false;
};
std::vector<Running>& All() {
  static std::vector<Running> all;
  return all;
}

// The axis that the movement follows, unless it is too diagonal.
SwipeDirection DirectionOf(Vector2 way) {
  float x = std::abs(way.x), y = std::abs(way.y);
  if (way == Vector2()) return SwipeDirection::None;
  // (10, 4) is Right, as 10 >= 8; (10, 6) fits neither axis and is Other.
  if (x >= 2 * y) return way.x > 0 ? SwipeDirection::Right : SwipeDirection::Left;
  if (y >= 2 * x) return way.y > 0 ? SwipeDirection::Up : SwipeDirection::Down;
  return SwipeDirection::Other;
}
}  // namespace

void StepGestures() {
  using namespace Gestures;
  for (const DeviceTouch& d : InputDevice::Pointers()) {
    auto it = std::find_if(All().begin(), All().end(), [&](auto& r) { return r.gesture.touch == d.id; });
    if (d.phase == TouchPhase::Began) {
      if (it != All().end()) All().erase(it);
      auto* touch = Pointer::Find(d.id);
      if (ignoreWidgets && touch && !touch->onWorld) continue;
      All().push_back({{.touch = d.id, .position = d.position}, Time::Real()});
      touchStart(Gesture(All().back().gesture));
      continue;
    }
    if (it == All().end()) continue;
    Running& r = *it;
    r.gesture.position = d.position;
    r.gesture.delta = d.delta;
    r.gesture.total += d.delta;
    r.gesture.seconds = Time::Real() - r.began;
    r.gesture.direction = DirectionOf(r.gesture.total);
    bool moved = !(d.delta == Vector2()), starts = false;
    // A swipe starts beyond a sixtieth of the screen height, 12 pixels of 720, and stays one even
    // if the finger comes back.
    if (!r.swiping && r.gesture.total.Length() > static_cast<float>(Screen::Height()) / 60) r.swiping = starts = true;
    bool swiping = r.swiping, over = d.phase == TouchPhase::Ended || d.phase == TouchPhase::Cancelled;
    // The signals get a copy: r is gone after the erase below, and a listener could change the
    // list.
    Gesture now = r.gesture;
    if (over) All().erase(it);

    if (starts) swipeStart(now);
    if (swiping && moved) swipe(now);
    if (over && swiping) swipeEnd(now);
    if (over) touchEnd(now);
    else touchHeld(now);
  }
}

}  // namespace engine

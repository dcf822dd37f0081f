#pragma once
#include "base/callback.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Object;
class Camera;

inline constexpr int kNoTouch = -1000;  // the id that no touch has

// A finger on the widgets, from its press to its release.
struct Touch {
  int id = kNoTouch;
  Vector2 position;           // pixels from the bottom left
  Vector2 delta;              // in this frame
  Vector2 total;              // since the press
  double pressTime = 0;       // real time
  base::Ref<Object> pressed;  // gets the release and the click
  base::Ref<Object> dragged;  // gets the movement; writing it hands the drag to another object
  base::Ref<Object> under;    // would get a touch at its position now
  bool onWorld = false;       // it began over no widget …
  bool falls = false;         // … or on a curtain that has gone since; the steering code resets this
  bool dragging = false;      // an object follows it, so it won't become a click
};

namespace Pointer {
// The touch whose event is being delivered; outside of events the latest one.
engine::Touch& Touch();
engine::Touch* Find(int id);  // null when that touch has ended

// The object whose click is being delivered; null outside of clicks.
base::Ptr<Object> Clicked();

// The camera through which the latest event came; before the first event, the first UI camera.
base::Ptr<engine::Camera> Camera();

// The object that would get a touch there now; null over the world. A layer mask replaces the cameras' own eventMask:
// that is the test "is this touch on the UI".
base::Ptr<Object> ObjectAt(Vector2 position, int layerMask = 0);

// Where a finger would touch the object: the middle of the part that takes touches.
Vector2 PixelOf(const Object& object);

// Whether a touch would reach the object, or a part of it, now: it is on the screen, shown, enabled and uncovered, and
// no lock blocks touches.
bool Reaches(const Object& object);

// Turns a point on the screen into the coordinates of an object on the UI.
Vector3 LocalPoint(const Object& object, Vector2 position);
}  // namespace Pointer

// Callbacks for an object's touches:
//   Listen(sprite).click = Bind(this, &Panel_Shop::OnBuyClick);   // = replaces all, += adds, -= removes, = none clears
class Listeners final : public Component {
 public:
  base::Signal<base::Ptr<Object>> click;
  base::Signal<base::Ptr<Object>, bool> press;              // down, then up
  base::Signal<base::Ptr<Object>, Vector2> drag;            // movement of the frame in pixels
  base::Signal<base::Ptr<Object>, base::Ptr<Object>> drop;  // this object, the dragged one
};
// Adds a Collider when there is none.
Listeners& Listen(base::Ptr<Object> object);
template <std::derived_from<Component> T>
Listeners& Listen(base::Ptr<T> component) {
  return Listen(component->object);
}
template <std::derived_from<Component> T>
Listeners& Listen(const base::Ref<T>& component) {
  return Listen(component->object);
}

}  // namespace engine

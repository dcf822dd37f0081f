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
  base::Ref<Object> under;    // would get a touch at this place now
  bool onWorld = false;       // it began over no widget …
  bool falls = false;         // … or on a curtain that has gone; the code that steers in the world takes this back
  bool dragging = false;      // something follows it: no click any more
};

namespace Pointer {
// The touch whose event is being delivered; outside of events the latest one.
engine::Touch& Touch();
engine::Touch* Find(int id);  // none when that touch has ended

// The object whose click is being delivered; none outside of clicks.
base::Ptr<Object> Clicked();

// The camera that served the latest event, at first the first UI camera.
base::Ptr<engine::Camera> Camera();

// The object that would get a touch now; none over the world. With a layer mask the cameras' own eventMask is ignored,
// which is the test "is this touch on the UI".
base::Ptr<Object> ObjectAt(Vector2 position, int layerMask = 0);

// A finger that aims at an object comes down here: in the middle of the part that takes touches.
Vector2 PixelOf(const Object& object);

// A touch on an object, or on a part of it, gets there now: it is on the screen, shown, switched on and uncovered, and
// no lock keeps the touches away.
bool Reaches(const Object& object);

// Turns a point on the screen into the coordinates of an object on the UI.
Vector3 LocalPoint(const Object& object, Vector2 position);
}  // namespace Pointer

// Listeners hear an object's touches:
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

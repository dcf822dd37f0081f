#pragma once
#include "base/callback.h"
#include "engine/core/math.h"

namespace engine {

enum class SwipeDirection { None, Left, Right, Up, Down, Other };

struct Gesture {
  int touch = 0;      // its id
  Vector2 position;   // pixels from the bottom left
  Vector2 delta;      // in this frame
  Vector2 total;      // since the touch began
  float seconds = 0;  // since the touch began, unscaled
  SwipeDirection direction = SwipeDirection::None;
};

// Touches on the world, read from the device: the mouse counts as a finger.
namespace Gestures {
extern base::Signal<const Gesture&> touchStart, touchHeld, touchEnd;  // held: every frame between start and end
extern base::Signal<const Gesture&> swipeStart, swipe, swipeEnd;      // swipe: each move
extern bool ignoreWidgets;  // ignores touches that begin on widgets; true at first
}  // namespace Gestures

}  // namespace engine

#pragma once
#include "engine/core/object.h"

namespace engine {
class Camera;

struct TouchTarget {
  base::Ptr<Object> object;  // null: nothing takes a touch there
  base::Ptr<Camera> camera;  // the one that shows it
};
enum class TouchKind { Any, Mouse, Finger };

// The topmost object that takes a touch at that pixel: later UI camera, higher panel depth, higher widget depth,
// smaller z, later in the tree. A layer mask replaces the cameras' own eventMask. `through` is ignored, as if it
// weren't there.
TouchTarget FindTouchTarget(Vector2 pixel, int layerMask, TouchKind kind, const Object* through = nullptr);

}  // namespace engine

/*
 * Works out a point on the screen's edge, in a camera's view or in the UI root, and moves the
 * object there, keeping its z.
 */
#include "engine/widgets/screen_anchor.h"

#include "engine/core/describe.h"
#include "engine/draw/camera.h"
#include "engine/widgets/ui_root.h"

namespace engine {

COMPONENT(ScreenAnchor, camera, side, relativeOffset, offset)

void ScreenAnchor::Enabled() { Follow(); }
void ScreenAnchor::Frame() { Follow(); }
void ScreenAnchor::Follow() {
  // In the order of Side, which is the index.
  static constexpr Vector2 places[] = {{0, 0},    {0, 0.5f}, {0, 1},    {0.5f, 1},   {1, 1},
                                       {1, 0.5f}, {1, 0},    {0.5f, 0}, {0.5f, 0.5f}};
  auto root = UiRoot::Current();
  if (!root) return;
  Vector2 part = places[static_cast<int>(side)] + relativeOffset;
  Vector3 point;
  float z = object->Position().z;
  if (camera) {
    point = camera->ViewportToWorld({part.x, part.y, 0});
  } else {
    const Vector2 size = root->ScreenSize(), edge = places[static_cast<int>(side)];
    // Only sides at the left or right edge make room for the notch.
    const float beside = edge.x == 0 ? root->notchLeft : edge.x == 1 ? -root->notchRight : 0;
    point = root->object->ToWorld({(part.x - 0.5f) * size.x + beside, (part.y - 0.5f) * size.y, 0});
  }
  point += Vector3(offset) * root->object->WorldScale().y;
  point.z = z;
  // An object that is already in place isn't set again each frame.
  if (Distance(point, object->Position()) > 1e-5f) object->SetPosition(point);
}

}  // namespace engine

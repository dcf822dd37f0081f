#include "actors/floating.h"

#include "engine/camera.h"
#include "engine/events.h"

std::optional<Vector3> OnScreen(const Vector3& point) {
  auto world = Camera::Main(), ui = Pointer::Camera();
  if (!world || !ui) return {};
  return ui->ViewportToWorld(world->WorldToViewport(point));
}

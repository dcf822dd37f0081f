/*
 * Maps a world point through the main camera's viewport into the UI camera's space.
 */
#include "actors/floating.h"

#include "engine/controls/events.h"
#include "engine/draw/camera.h"

std::optional<Vector3> OnScreen(const Vector3& point) {
  auto world = Camera::Main(), ui = Pointer::Camera();
  if (!world || !ui) return {};
  return ui->ViewportToWorld(world->WorldToViewport(point));
}

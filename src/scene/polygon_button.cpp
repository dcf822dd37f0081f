/*
 * Finds where a touch ray meets the plane of its object, fixed once at creation, and tests that
 * point's x and y against the object's polygon.
 */
#include "scene/polygon_button.h"

#include "engine/core/describe.h"
#include "engine/world/collider.h"

COMPONENT(PolygonButton);

void PolygonButton::Created() {
  m_normal = -object->Forward();
  m_distance = -Dot(m_normal, object->Position());
}

bool PolygonButton::CheckClick(const Ray& ray) const {
  // The origin's distance from the plane serves as the length along the ray, which fits rays that
  // meet the plane at a right angle.
  const Vector3 point = ray.At(Dot(m_normal, ray.origin) + m_distance);
  auto shape = object->Get<PolygonCollider>();
  return shape && shape->Contains({point.x, point.y});
}

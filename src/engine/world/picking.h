#pragma once
#include <optional>
#include <vector>

#include "engine/world/collider.h"

namespace engine {

struct RayHit {
  base::Ptr<Object> object;
  base::Ptr<Collider> collider;
  Vector3 point;
  float distance = 0;
};

// The point where the ray meets that collider; empty if it misses.
std::optional<Vector3> Pick(const Ray& ray, const Collider& collider, float longest = 1e30f);
// All hits on those layers, farthest first: the first one is the ground, the last one what was touched.
std::vector<RayHit> PickAll(const Ray& ray, int mask = -1, float longest = 1e30f);

}  // namespace engine

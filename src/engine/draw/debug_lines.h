#pragma once
#include "engine/core/math.h"

namespace engine {

// For the developer: a line through the world, drawn over all that is there, in this frame only.
void DrawDebugLine(const Vector3& from, const Vector3& to, const Color& colour = {1, 1, 1, 1});

}  // namespace engine

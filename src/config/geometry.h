#pragma once
#include "config/vec2.h"

namespace MATH {

float Clamp01(float value);

// Whether the edge of the circle crosses the way from start to end, both ends included.
bool IntersectSegment(Vec2 circle, float radius, Vec2 start, Vec2 end);

}  // namespace MATH

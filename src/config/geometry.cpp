/*
 * Limits a number to 0..1, and finds where a segment meets a circle's edge by solving for t, the
 * share of the way covered.
 */
#include "config/geometry.h"

#include <cmath>

namespace MATH {

float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }

bool IntersectSegment(Vec2 circle, float radius, Vec2 start, Vec2 end) {
  // |start + t * d - circle| = radius as a quadratic equation in t.
  const Vec2 d = end - start, f = start - circle;
  const float a = d.x * d.x + d.y * d.y;
  const float b = 2 * (d.x * f.x + d.y * f.y);
  const float c = f.x * f.x + f.y * f.y - radius * radius;
  const float discriminant = b * b + (-4 * a) * c;

  auto onTheWay = [](float t) { return 0 <= t && t <= 1; };
  if (discriminant == 0) return onTheWay(b / (a * -2));
  if (!(discriminant > 0)) return false;
  const double root = std::sqrt(double(discriminant));
  // From (-2, 0) to (2, 0) with radius 1 around (0, 0), t is 0.75 or 0.25. A segment wholly inside
  // the circle has both roots outside 0..1 and gives false.
  return onTheWay(static_cast<float>((-double(b) + root) / double(2 * a))) ||
         onTheWay(static_cast<float>((-double(b) - root) / double(2 * a)));
}

}  // namespace MATH

/*
 * Builds a uniform Catmull-Rom curve: each segment runs between the middle two of four
 * neighbouring control points, and the outer two shape its direction. Build appends to both lists,
 * so call Clear and push the points again before building anew.
 */
#include "scene/spline.h"

#include <algorithm>

void Spline::Clear() {
  controldata.clear();
  curvedata.clear();
}

float Spline::CalcSpline(float u, float u2, float u3, float c0, float c1, float c2, float c3) {
  return 0.5f * ((-u3 + 2 * u2 - u) * c0 + (3 * u3 - 5 * u2 + 2) * c1 + (-3 * u3 + 4 * u2 + u) * c2 + (u3 - u2) * c3);
}

bool Spline::Build(int pointsPerSegment) {
  step = std::max(1, pointsPerSegment);
  if (controldata.size() < 3) return false;
  const Vector3 last = controldata.back();
  // The last segment needs a point beyond its end, so the final stretch is repeated: after 1 and 3
  // comes 5.
  controldata.push_back(last + (last - controldata[controldata.size() - 2]));
  for (std::size_t i = 0; i + 3 < controldata.size(); ++i)
    for (int j = 1; j <= step; ++j) {
      const Vector3* c = &controldata[i];
      const float u = static_cast<float>(j) / step, u2 = u * u, u3 = u2 * u;
      auto along = [&](float Vector3::*axis) {
        return CalcSpline(u, u2, u3, c[0].*axis, c[1].*axis, c[2].*axis, c[3].*axis);
      };
      curvedata.push_back({along(&Vector3::x), along(&Vector3::y), along(&Vector3::z)});
    }
  return true;
}

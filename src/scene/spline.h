#pragma once
#include <vector>

#include "engine/core/math.h"

// A smooth curve through points. The first one only gives the direction from which it comes.
class Spline {
 public:
  std::vector<Vector3> controldata, curvedata;
  int step = 3;  // points for each segment

  // --- nothing in the game calls these
  void Clear();
  bool Build(int pointsPerSegment);  // false with fewer than 3 points
  static float CalcSpline(float u, float u2, float u3, float c0, float c1, float c2, float c3);
  void PushControlPoint(const Vector3& point) { controldata.push_back(point); }
};

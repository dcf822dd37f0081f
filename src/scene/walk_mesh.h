#pragma once
#include <vector>

#include "engine/core/math.h"

// The walkable ground as triangles, seen from above.
struct WalkMesh {
  struct Triangle {
    Triangle(Vector3 a, Vector3 b, Vector3 c);
    Vector3 a, b, c;                            // y is 0
    bool PointInTriangle(Vector3 point) const;  // not on an edge
    static bool SameSide(Vector3 p1, Vector3 p2, Vector3 a, Vector3 b);
  };
  std::vector<Triangle> triangles;

  int Find(Vector3 point) const;  // the first one around it, or -1
  // A way that leaves the mesh slides along the edge that it meets: a point up to one unit along it, or zero.
  // `index` is the triangle in which the way begins.
  Vector3 GetDirection(int index, Vector3 from, Vector3 to) const;

 private:
  Vector3 EdgeInTheWay(Vector3 from, Vector3 to) const;  // or zero
};

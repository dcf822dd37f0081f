#include "scene/walk_mesh.h"

namespace {
Vector3 Flat(Vector3 point) { return {point.x, 0, point.z}; }
// Both points lie beside the line, on different sides.
bool IsCross(Vector3 p1, Vector3 p2, Vector3 s, Vector3 e) {
  return Dot(Cross(p1 - s, e - s), Cross(e - s, p2 - s)) > 0;
}
}  // namespace

WalkMesh::Triangle::Triangle(Vector3 a, Vector3 b, Vector3 c) : a(Flat(a)), b(Flat(b)), c(Flat(c)) {}

bool WalkMesh::Triangle::SameSide(Vector3 p1, Vector3 p2, Vector3 a, Vector3 b) {
  const Vector3 edge = b - a;
  return Dot(Cross(edge, p1 - a), Cross(edge, p2 - a)) > 0;
}

bool WalkMesh::Triangle::PointInTriangle(Vector3 point) const {
  point = Flat(point);
  return SameSide(point, a, b, c) && SameSide(point, b, a, c) && SameSide(point, c, a, b);
}

int WalkMesh::Find(Vector3 point) const {
  for (std::size_t i = 0; i < triangles.size(); ++i)
    if (triangles[i].PointInTriangle(point)) return static_cast<int>(i);
  return -1;
}

bool WalkMesh::IsInCross(int index, Vector3 start, Vector3 end, Vector3& edge) const {
  if (index < 0 || index >= static_cast<int>(triangles.size())) return false;
  const Triangle& t = triangles[index];
  for (auto [from, to] : {std::pair(t.a, t.b), std::pair(t.a, t.c), std::pair(t.b, t.c)})
    if (IsCross(start, end, from, to) && IsCross(from, to, start, end)) {
      edge = to - from;
      return true;
    }
  return false;
}

Vector3 WalkMesh::GetDirection(int index, Vector3 from, Vector3 to) const {
  from = Flat(from);
  to = Flat(to);
  Vector3 edge;
  for (int near : {0, -1, -2, 1, 2})
    if (IsInCross(index + near, from, to, edge)) break;
  const float along = Dot((to - from).Normalised(), edge.Normalised());
  if (along == 0) return {};
  const Vector3 next = from + edge.Normalised() * (along < 0 ? -1.0f : 1.0f);
  return index >= 0 && index < static_cast<int>(triangles.size()) && triangles[index].PointInTriangle(next) ? next
                                                                                                            : Vector3();
}

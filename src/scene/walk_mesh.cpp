#include "scene/walk_mesh.h"

namespace {
constexpr float Beyond = 0.01f;  // how far to step past a line
Vector3 Flat(Vector3 point) { return {point.x, 0, point.z}; }
// Whether p1 and p2 lie on different sides of the line, and neither on it.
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

Vector3 WalkMesh::EdgeInTheWay(Vector3 from, Vector3 to) const {
  const Vector3 way = to - from, ahead = way.Normalised() * Beyond;
  Vector3 edge;
  float nearest = 1;
  for (const Triangle& t : triangles)
    for (auto [a, b] : {std::pair(t.a, t.b), std::pair(t.a, t.c), std::pair(t.b, t.c)}) {
      if (!IsCross(from, to, a, b) || !IsCross(a, b, from, to)) continue;
      const float part = Cross(a - from, b - a).y / Cross(way, b - a).y;
      if (part > nearest || Find(from + way * part + ahead) >= 0) continue;  // another triangle begins there
      nearest = part;
      edge = b - a;
    }
  return edge;
}

Vector3 WalkMesh::GetDirection(int index, Vector3 from, Vector3 to) const {
  if (index < 0 || index >= static_cast<int>(triangles.size())) return {};
  from = Flat(from);
  to = Flat(to);
  const Vector3 edge = EdgeInTheWay(from, to).Normalised(), way = (to - from).Normalised();
  if (edge == Vector3() && Find(to) < 0)  // `to` lies on the line between two triangles
    if (const Vector3 next = to + way * Beyond; Find(next) >= 0) return next;
  const float along = Dot(way, edge);
  if (along == 0) return {};
  for (float step : {1.0f, 0.5f, 0.25f})  // the edge may be short, and another one follow
    if (const Vector3 next = from + edge * (along < 0 ? -step : step); Find(next) >= 0) return next;
  return {};
}

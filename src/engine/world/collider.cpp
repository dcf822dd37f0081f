/*
 * Keeps the list of enabled colliders and finds where rays meet them. Pick() and PickAll() bring
 * the ray's direction to length 1 and call Hit(), which moves the ray into the object's own space
 * and tests a box, triangles or a flat outline there. Because the moved direction keeps its scaled
 * length, the results can be compared between objects of different scale. A plain collider's box
 * is the fixed one, the widget's or a unit cube, in that order.
 */
#include "engine/world/collider.h"

#include "engine/core/describe.h"
#include "engine/core/object.h"
#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"
#include "engine/world/picking.h"

namespace engine {
namespace {
// Made on first use and not freed, so colliders that go while the program ends can still take
// themselves off it.
std::vector<Collider*>& Active() {
  static auto* all = new std::vector<Collider*>;
  return *all;
}
Bounds (*g_widgetBox)(const Object&) = nullptr;

// A ray in an object's own space. Its direction is not brought to length 1, so distances stay those of the world.
Ray ToOwn(const Ray& ray, const Object& object) {
  Matrix back = object.World().Inverse();
  return {back.Point(ray.origin), back.Direction(ray.direction)};
}

// Narrows the stretch of the ray that lies between the box's planes, axis by axis. From z = -5
// along +z, a box from -1 to 1 gives a = 4 and b = 6, so it enters at 4. A ray that starts inside
// gives 0.
std::optional<float> HitBox(const Ray& ray, const Bounds& box, float longest) {
  if (box.Empty()) return {};
  float enter = 0, leave = longest;
  const float from[] = {ray.origin.x, ray.origin.y, ray.origin.z},
              way[] = {ray.direction.x, ray.direction.y, ray.direction.z};
  const float low[] = {box.low.x, box.low.y, box.low.z}, high[] = {box.high.x, box.high.y, box.high.z};
  for (int i = 0; i < 3; ++i) {
    // Parallel to these two planes: dividing would fail, and the axis either rules the box out or
    // sets no limit.
    if (std::abs(way[i]) < 1e-12f) {
      if (from[i] < low[i] || from[i] > high[i]) return {};
      continue;
    }
    float a = (low[i] - from[i]) / way[i], b = (high[i] - from[i]) / way[i];
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  if (enter > leave) return {};
  return enter;
}
}  // namespace

// This is the live list: enabling or disabling a collider while walking it invalidates the
// iterators.
const std::vector<Collider*>& Collider::All() { return Active(); }
void Collider::FollowWidgets(Bounds (*box)(const Object&)) { g_widgetBox = box; }
void Collider::Enabled() { Active().push_back(this); }
void Collider::Disabled() { std::erase(Active(), this); }

Bounds Collider::Box() const {
  if (!m_hasFixedBox && g_widgetBox)
    if (Bounds box = g_widgetBox(*object); !box.Empty()) return box;
  Vector3 half = (m_hasFixedBox ? m_size : Vector3(1, 1, 1)) * 0.5f;
  return {m_centre - half, m_centre + half};
}
void Collider::SetCentre(const Vector3& centre) {
  // Freezes the size shown so far, such as a widget's 100 × 40. It must come before the flag is
  // set, since Size() asks Box(), which would then use the old m_size.
  if (!m_hasFixedBox) m_size = Size();
  m_centre = centre;
  m_hasFixedBox = true;
}
void Collider::SetSize(const Vector3& size) {
  // As in SetCentre(), read while the box still follows.
  if (!m_hasFixedBox) m_centre = Centre();
  m_size = size;
  m_hasFixedBox = true;
}
// An empty box makes the collider follow its widget again.
void Collider::SetFixedBox(const Bounds& box) {
  m_hasFixedBox = !box.Empty();
  m_centre = box.Centre();
  m_size = box.Size();
}
std::optional<float> Collider::Hit(const Ray& ray, float longest) const {
  return HitBox(ToOwn(ray, *object), Box(), longest);
}

base::Shared<Mesh> MeshCollider::UsedMesh() const {
  if (mesh) return mesh;
  auto renderer = object->Get<MeshRenderer>();
  return renderer ? renderer->GetMesh() : nullptr;
}
Bounds MeshCollider::Box() const {
  auto used = UsedMesh();
  return used ? used->Box() : Bounds();
}
std::optional<float> MeshCollider::Hit(const Ray& ray, float longest) const {
  auto used = UsedMesh();
  Ray own = ToOwn(ray, *object);
  // The box is tested first, which spares the walk over the triangles for most misses.
  if (!used || !HitBox(own, used->Box(), longest)) return {};
  std::optional<float> nearest;
  auto& corners = used->Vertices();
  auto& order = used->Triangles();
  for (std::size_t i = 0; i + 2 < order.size(); i += 3) {
    auto at = [&](std::size_t k) { return static_cast<std::size_t>(order[i + k]); };
    // Skips a triangle that refers to a vertex the mesh doesn't have.
    if (std::max({at(0), at(1), at(2)}) >= corners.size()) continue;
    Vector3 a = corners[at(0)], b = corners[at(1)] - a, c = corners[at(2)] - a;
    Vector3 side = Cross(own.direction, c);
    float turn = Dot(b, side);
    // The ray runs along the triangle, or the triangle has no area. The sign is ignored, so both
    // sides can be hit.
    if (std::abs(turn) < 1e-12f) continue;
    Vector3 from = own.origin - a, other = Cross(from, b);
    float u = Dot(from, side) / turn, v = Dot(own.direction, other) / turn, distance = Dot(c, other) / turn;
    // u and v are the shares of the edges b and c at the point of impact; beyond these limits it
    // lies outside the triangle.
    if (u < 0 || v < 0 || u + v > 1 || distance < 0 || distance > longest) continue;
    if (!nearest || distance < *nearest) nearest = distance;
  }
  return nearest;
}

// Counts the edges to the right of the point; an odd number means inside. In the square from (0,
// 0) to (2, 2), the point (1, 1) has one, at x = 2. Comparing y with > on both ends counts a
// shared corner once and rules out level edges, so the division is never by zero.
static bool Inside(const std::vector<Vector2>& points, Vector2 p) {
  bool inside = false;
  for (std::size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
    auto a = points[i], b = points[j];
    if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside;
}
bool PolygonCollider::Contains(Vector2 point) const {
  return Inside(points, object->ToLocal({point.x, point.y, object->Position().z}).XY());
}
Bounds PolygonCollider::Box() const {
  Bounds box;
  for (auto& p : points) box.Add(p);
  return box;
}
std::optional<float> PolygonCollider::Hit(const Ray& ray, float longest) const {
  Ray own = ToOwn(ray, *object);
  if (std::abs(own.direction.z) < 1e-12f) return {};
  // Where the ray meets the plane z = 0: origin.z = 10 and direction.z = -2 give 5.
  float distance = -own.origin.z / own.direction.z;
  if (distance < 0 || distance > longest || !Inside(points, own.At(distance).XY())) return {};
  return distance;
}

// --- picking

std::optional<Vector3> Pick(const Ray& ray, const Collider& collider, float longest) {
  if (!collider.IsActive()) return {};
  Ray straight{ray.origin, ray.direction.Normalised()};
  auto distance = collider.Hit(straight, longest);
  if (!distance) return {};
  return straight.At(*distance);
}
std::vector<RayHit> PickAll(const Ray& ray, int mask, float longest) {
  std::vector<RayHit> hits;
  Ray straight{ray.origin, ray.direction.Normalised()};
  for (Collider* c : Active())
    if (mask >> c->object->Layer() & 1)
      if (auto distance = c->Hit(straight, longest)) hits.push_back({c->object, c, straight.At(*distance), *distance});
  // Farthest first, so the nearest hit is the last one. Equal distances keep the order in which
  // the colliders were enabled.
  std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.distance > b.distance; });
  return hits;
}

static bool Parse(std::string_view text, Bounds& out) {  // "1,2,3": the size of a centred box
  Vector3 size;
  if (!Parse(text, size)) return false;
  out = {size * -0.5f, size * 0.5f};
  return true;
}
DESCRIBE(Collider) {
  // Setting either of these two fixes the box; setting an empty "box" afterwards undoes that.
  type.Property("centre", &T::Centre, &T::SetCentre);
  type.Property("size", &T::Size, &T::SetSize);
  type.Property("box", &T::FixedBox, &T::SetFixedBox);  // last, so that a copy goes on following its widget
}
COMPONENT(MeshCollider, mesh)
COMPONENT(PolygonCollider, points)

}  // namespace engine

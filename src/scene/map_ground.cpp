/*
 * Answers where the ground is, in two ways: rays are cast against one collider, and points are
 * looked up in a list of triangles in world space. Both come from the scene's first WalkGround, so
 * both have to be fetched again when the scene changes. PointInTriangles notes the triangle it
 * found in PLAYER::InTriangleIndex, and GetDirection starts from that note, so the lookup has to
 * come first.
 */
#include "base/random.h"
#include "engine/core/scene.h"
#include "engine/world/picking.h"
#include "player/player.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"
#include "scene/walk_ground.h"
#include "scene/walk_mesh.h"

namespace MapManager {

Ref<Collider> meshCollider;

namespace {
Ref<Collider> saveMeshCollider;
WalkMesh walkMesh;

std::optional<Vector3> Hit(const Ray& ray, float longest) {
  return meshCollider ? Pick(ray, *meshCollider, longest) : std::nullopt;
}
constexpr Vector3 Down{0, -1, 0};
}  // namespace

void FindMeshCollider() {
  auto ground = Scene::First<WalkGround>();
  meshCollider = ground;
  if (ground) ground->object->SetLayer(Layer::Ground);
}
// Only one collider is remembered: a second call before RecoverMeshCollider replaces the zone's
// own with the first overlay.
void SetMeshCollider(Ptr<Collider> other) {
  saveMeshCollider = meshCollider;
  meshCollider = other;
}
void RecoverMeshCollider() {
  if (saveMeshCollider) meshCollider = saveMeshCollider;
}

void GetMeshTriangle() {
  auto ground = Scene::First<WalkGround>();
  if (!ground) return;
  walkMesh = {};
  const auto& corners = ground->corners;
  // Three corners in a row make a triangle; one or two left over at the end are ignored.
  for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
    walkMesh.triangles.emplace_back(ground->object->ToWorld(corners[i]), ground->object->ToWorld(corners[i + 1]),
                                    ground->object->ToWorld(corners[i + 2]));
}

const WalkMesh& TokTraingles() { return walkMesh; }

bool PointInTriangles(Vector3 point) {
  const int index = walkMesh.Find(point);
  if (index >= 0) PLAYER::InTriangleIndex = index;
  return index >= 0;
}

// The grid is asked first, so on a blocked cell PLAYER::InTriangleIndex keeps its old value.
bool IsWalkable(Vector3 point) {
  const Cell cell = Cell::At({point.x, point.z});
  return Grid().IsWalkable(cell.x, cell.y) && PointInTriangles(point);
}

Vector3 GetDirection(Vector3 curPos, Vector3 endPos) {
  return walkMesh.GetDirection(PLAYER::InTriangleIndex, curPos, endPos);
}

std::optional<Vector3> NearestGround(Vector3 point) {
  const auto cell = Grid().Nearest({point.x, point.z});
  if (!cell) return {};
  return Vector3(static_cast<float>(cell->x), point.y, static_cast<float>(cell->y));
}

bool GetPickingPosition(const Ray& ray, Vector3& point) {
  const auto hit = Hit(ray, 100);
  point = hit.value_or(Vector3());
  return hit.has_value();
}
Vector3 GetMousePosition(const Ray& ray) { return Hit(ray, 100).value_or(Vector3()); }
// The ray starts 10 above and is 20 long, so it finds ground up to 10 above or below; otherwise
// the position comes back unchanged.
Vector3 GetViewPosition(Vector3 position) { return Hit({position + Vector3(0, 10, 0), Down}, 20).value_or(position); }

// With a range of 5 the ray starts 15 above the centre and is 30 long, so slopes as steep as the
// range is wide are still hit. After 102 misses, or without a collider, the result is the centre
// itself.
Vector3 GetRandomPosition(Vector3 centre, float range) {
  constexpr int Tries = 102;
  for (int i = 0; meshCollider && i < Tries; ++i) {
    const Point r = RAND::InCircle();
    const Vector3 above = centre + Vector3(r.x, 0, r.y) * range + Vector3(0, range + 10, 0);
    if (auto hit = Hit({above, Down}, 2 * range + 20)) return *hit;
  }
  return centre;
}

}  // namespace MapManager

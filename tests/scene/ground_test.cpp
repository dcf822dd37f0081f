/*
 * Checks path finding on cells, walking on a triangle mesh and the spline, all without a scene.
 * Cells turns drawn rows into coordinates for the small cases. For random grids the finder is
 * measured against a plain search written here, and lengths rather than routes are compared, since
 * several routes can be equally short. The mesh tests use hand-made triangles, where Find tells
 * the triangle under a point and GetDirection a way along an edge.
 */
#include <gtest/gtest.h>

#include "base/random.h"
#include "scene/path_finder.h"
#include "scene/spline.h"
#include "scene/walk_mesh.h"

namespace {

// '.' is walkable; the first row is the highest.
std::vector<Cell> Cells(std::vector<std::string> rows) {
  // Rows are counted from the top but y grows upwards, so y is flipped: of five rows the first
  // gets y = 4 and the last y = 0.
  std::vector<Cell> cells;
  for (int y = 0; y < static_cast<int>(rows.size()); ++y)
    for (int x = 0; x < static_cast<int>(rows[y].size()); ++x)
      if (rows[y][x] != '#') cells.push_back({x, static_cast<int>(rows.size()) - 1 - y});
  return cells;
}

double Length(const std::vector<Cell>& path) {
  double length = 0;
  for (std::size_t i = 1; i < path.size(); ++i) {
    // A path may leave out cells between its corners, so a leg can span several cells. It must
    // still run along a row, a column or a diagonal.
    const int x = std::abs(path[i].x - path[i - 1].x), y = std::abs(path[i].y - path[i - 1].y);
    EXPECT_TRUE(x == 0 || y == 0 || x == y) << "a leg is neither straight nor diagonal";
    length += std::hypot(x, y);
  }
  return length;
}

TEST(PathFinder, FindsTheWayAroundWalls) {
  WalkGrid grid(Cells({".....",  //
                       ".###.",  //
                       "...#.",  //
                       ".#.#.",  //
                       ".#..#"}));
  // The way is (2, 2), (2, 1), (3, 0), (4, 1): one straight step and two diagonals, 1 + 2√2. The
  // last one squeezes between the walls at (3, 1) and (4, 0).
  auto path = FindPath(grid, {2, 2}, {4, 1});
  ASSERT_FALSE(path.empty());
  EXPECT_EQ(path.front(), (Cell{2, 2}));
  EXPECT_EQ(path.back(), (Cell{4, 1}));
  EXPECT_NEAR(Length(path), 1 + std::sqrt(2) * 2, 1e-6) << "between two blocked cells, too";
  EXPECT_EQ(FindPath(grid, {2, 2}, {2, 2}).size(), 1u);
  EXPECT_TRUE(FindPath(grid, {2, 2}, {3, 3}).empty()) << "into a wall";
  // A path of one cell means already there, and an empty one means no way, as between these two
  // cells that don't touch.
  EXPECT_TRUE(FindPath(WalkGrid({{0, 0}, {5, 5}}), {0, 0}, {5, 5}).empty());
}

// The plain way to do it: all cells, one after the other.
double ShortestLength(const WalkGrid& grid, int size, Cell from, Cell to) {
  // The set is sorted by length, so the first time a cell is taken out its length is the shortest.
  // Later entries for that cell are dropped, which also makes the step with dx = dy = 0 harmless.
  std::map<std::pair<int, int>, double> best;
  std::set<std::pair<double, std::pair<int, int>>> open{{0, {from.x, from.y}}};
  while (!open.empty()) {
    auto [length, at] = *open.begin();
    open.erase(open.begin());
    if (!best.emplace(at, length).second) continue;
    for (int dx = -1; dx <= 1; ++dx)
      for (int dy = -1; dy <= 1; ++dy)
        if (grid.IsWalkable(at.first + dx, at.second + dy) && std::abs(at.first) <= size)
          open.insert({length + std::hypot(dx, dy), {at.first + dx, at.second + dy}});
  }
  // -1 stands for no way; 0 can't, because it is the length from a cell to itself.
  auto it = best.find({to.x, to.y});
  return it == best.end() || !grid.IsWalkable(to.x, to.y) ? -1 : it->second;
}

TEST(PathFinder, FindsTheShortestWay) {
  // The fixed seed makes the same 150 grids on each run, so a round named in a failure can be
  // repeated.
  RandomSource chance(7);
  constexpr int Size = 14;
  for (int round = 0; round < 150; ++round) {
    std::vector<Cell> cells;
    for (int x = 0; x < Size; ++x)
      for (int y = 0; y < Size; ++y)
        if (chance.Range(0, 99) < 65) cells.push_back({x, y});
    WalkGrid grid(cells);
    // The start is picked from the walkable cells. The goal may be a wall, so that the case
    // without a way is tried as well.
    const Cell from = cells[chance.Index(0, static_cast<int>(cells.size()))];
    const Cell to{chance.Index(0, Size), chance.Index(0, Size)};
    auto path = FindPath(grid, from, to);
    const double shortest = ShortestLength(grid, Size, from, to);
    EXPECT_EQ(path.empty(), shortest < 0);
    if (!path.empty()) EXPECT_NEAR(Length(path), shortest, 1e-6) << "round " << round;
  }
}

TEST(WalkMesh, APointOnAnEdgeIsOutside) {
  WalkMesh mesh{{{{0, 3, 0}, {0, 0, 10}, {10, 0, 10}}, {{0, 0, 0}, {10, 0, 10}, {10, 5, 0}}}};
  // Heights play no part in the search: y is 50 and -50 here, far from both triangles. (5, 5) lies
  // on the diagonal that the two share and belongs to neither.
  EXPECT_EQ(mesh.Find({2, 50, 6}), 0);
  EXPECT_EQ(mesh.Find({6, -50, 2}), 1);
  EXPECT_EQ(mesh.Find({5, 0, 5}), -1);
  EXPECT_EQ(mesh.Find({-1, 0, 5}), -1);
}

TEST(WalkMesh, WalkingAgainstAnEdgeSlidesAlongIt) {
  WalkMesh mesh{{{{0, 0, 0}, {0, 0, 10}, {10, 0, 10}}}};
  // The edge is x = 0. The answer is a point one unit along it, in the sense of the push: z goes
  // from 5 to 6 or 4, although the push asks for 2. A zero vector means there is nowhere to slide.
  EXPECT_NEAR(Distance(mesh.GetDirection(0, {1, 0, 5}, {-3, 0, 7}), {1, 0, 6}), 0, 1e-4f);
  EXPECT_NEAR(Distance(mesh.GetDirection(0, {1, 0, 5}, {-3, 0, 3}), {1, 0, 4}), 0, 1e-4f);
  EXPECT_EQ(mesh.GetDirection(0, {1, 0, 5}, {-3, 0, 5}), Vector3()) << "straight against it";
  EXPECT_EQ(mesh.GetDirection(0, {1, 0, 5}, {2, 0, 6}), Vector3()) << "nothing is in the way";
  EXPECT_EQ(mesh.GetDirection(9, {1, 0, 5}, {-3, 0, 7}), Vector3());
}

TEST(WalkMesh, ASmallBushCatchesNobody) {
  // Open ground around a bush of half a unit, cut into triangles that meet at its corners.
  const Vector3 bush[] = {{-0.25f, 0, -0.25f}, {0.25f, 0, -0.25f}, {0.25f, 0, 0.25f}, {-0.25f, 0, 0.25f}},
                field[] = {{-9, 0, -9}, {9, 0, -9}, {9, 0, 9}, {-9, 0, 9}};
  WalkMesh mesh;
  // Each side of the bush and the field's side beyond it form a four-cornered piece, cut into two
  // triangles. That makes eight, with the hole in the middle.
  for (int side = 0; side < 4; ++side) {
    const int next = (side + 1) % 4;
    mesh.triangles.emplace_back(bush[side], field[side], field[next]);
    mesh.triangles.emplace_back(bush[side], field[next], bush[next]);
  }
  for (float beside : {-0.2f, -0.07f, 0.03f, 0.21f}) {
    Vector3 at{beside, 0, -3};
    for (int step = 0; step < 60 && at.z < 2; ++step) {  // the stick points north, with a little sway
      const Vector3 ahead = at + Vector3(0.01f, 0, 0.3f);
      const int index = mesh.Find(at);
      // A free step is taken as it is, otherwise the walker slides. The sway of 0.01 matters, as a
      // push straight against an edge gives no direction at all.
      const Vector3 next = mesh.Find(ahead) >= 0 ? ahead : mesh.GetDirection(index, at, ahead);
      // A zero vector is no place to go, so the walker stays. One that is caught uses up its 60
      // steps, while the 5 units need about 17 on open ground.
      if (next != Vector3()) at = next;
    }
    EXPECT_GE(at.z, 2) << beside;
  }
}

TEST(Spline, RunsFromTheSecondPointToTheLast) {
  Spline curve;
  for (float x : {0.0f, 1.0f}) curve.PushControlPoint({x, 0, 0});
  // Two points are too few: Build refuses and leaves them as they were. With a third it succeeds
  // and adds a control point of its own, which makes four.
  EXPECT_FALSE(curve.Build(3));
  EXPECT_EQ(curve.controldata.size(), 2u);
  curve.PushControlPoint({2, 4, 0});
  EXPECT_TRUE(curve.Build(0));
  ASSERT_EQ(curve.curvedata.size(), 1u);
  EXPECT_NEAR(Distance(curve.curvedata[0], {2, 4, 0}), 0, 1e-5f);
  EXPECT_EQ(curve.controldata.size(), 4u);
}

}  // namespace

/*
 * Draws small maps as text and checks what MapManager makes of them: ways for the player and for
 * others, closed areas, and standing and sliding on the ground. Each Map sets up a grid, which
 * answers questions about cells, and a mesh from the ground object, which answers those about
 * points. MapManager's state is static, so tests that close an area or take the collider away undo
 * it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "base/random.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "player/player.h"
#include "scene/drawn_grid.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"
#include "scene/walk_ground.h"
#include "temp_folder.h"
#include "world.h"

namespace {

// The members are built in order, so the grid is there before the body sets up the ground. The
// collider must be found before its triangles are fetched.
struct Map {
  World world;
  DrawnGrid grid;
  explicit Map(const std::vector<std::string>& rows) : grid(rows) {
    Object::Make("ground")->Add<WalkGround>()->SetMap("Test");
    MapManager::FindMeshCollider();
    MapManager::GetMeshTriangle();
  }
};

std::string Text(const std::optional<std::deque<Vec2>>& path) {
  // Three answers are told apart: "none" before a grid has been asked for, the start alone when no
  // way leads there, and otherwise the corners from start to goal.
  if (!path) return "none";
  std::string text;
  for (Vec2 corner : *path) text += corner.ToString() + " ";
  return text;
}
std::string Text(std::initializer_list<Vec2> corners) { return Text(std::deque<Vec2>(corners)); }

TEST(Map, TheWayHasCornersOnlyWhereItMust) {
  World world;
  EXPECT_EQ(Text(MapManager::GetPath({0, 0}, {1, 1})), "none");
  Map map({".....",  //
           ".....",  //
           "####.",  //
           ".....",  //
           "....."});
  // The search runs on cells, yet both ends keep their exact places. Inside one cell there is
  // nothing to search, and the two ends are joined directly.
  EXPECT_EQ(Text(MapManager::GetPath({0.2f, 0}, {2.9f, 1.1f})), Text({{0.2f, 0}, {2.9f, 1.1f}}));
  EXPECT_EQ(Text(MapManager::GetPath({0.2f, 0}, {0.4f, 0.3f})), Text({{0.2f, 0}, {0.4f, 0.3f}})) << "the same cell";
  EXPECT_EQ(Text(MapManager::GetPath({0, 0}, {1, 2})), Text({{0, 0}})) << "into the wall";
  // The wall at y = 2 is open just at x = 4, so the way must go out and back. The exact corners
  // are left open, but each leg has to be free from cell to cell.
  auto around = MapManager::GetPath({0, 0}, {0, 4});
  ASSERT_TRUE(around);
  EXPECT_GE(around->size(), 3u);
  EXPECT_LE(around->size(), 5u);
  for (std::size_t i = 1; i < around->size(); ++i)
    EXPECT_TRUE(MapManager::Grid().IsDirect(Cell::At((*around)[i - 1]), Cell::At((*around)[i])));
}

TEST(Map, OthersAreLedStraightOnUnlessAHouseStandsBetween) {
  Map map({".....",  //
           ".....",  //
           ".###.",  //
           ".....",  //
           "....."});
  const struct {
    Vec2 from, to;
    bool isStraight;
    const char* who;
  } cases[] = {
      {{0, 0}, {4, 1}, true, "close to the wall"},
      {{0, 1}, {4, 3}, false, "through the house"},
      {{1, 2}, {1, 0}, true, "who stands a little inside is out at once"},
      {{0, 1}, {2, 2}, true, "whom the server has inside"},
      {{0, 0}, {2'000'000'000, 0}, true, "far off the map"},
  };
  for (const auto& c : cases) {
    // A way of one point leads straight to the goal. The straight line from (0, 1) to (4, 3)
    // crosses the wall at (2, 2), so that case needs more corners. The goal two billion away is
    // close to the limit of an int.
    const auto way = MapManager::GetWayAround(c.from, c.to);
    EXPECT_EQ(way.size() == 1, c.isStraight) << c.who;
    EXPECT_EQ(way.back(), c.to) << c.who;
  }
}

TEST(Map, NoWayLeadsThroughAClosedArea) {
  Map map({"......",  //
           "####..",  //
           "......",  //
           "......"});
  const auto close = [](float upTo) {
    // The area spans x from 1.5 to 2.5. With upTo = 0 it blocks cell (2, 0) and the way bends over
    // (2, 1); with 1 it blocks that too, and the wall above leaves no gap.
    MapManager::LimitList = {
        {.LeftDown = {1.5f, 0}, .RightDown = {2.5f, 0}, .LeftUp = {1.5f, upTo}, .RightUp = {2.5f, upTo}}};
  };
  close(0);
  EXPECT_EQ(Text(MapManager::GetPath({0, 0}, {4, 0})), Text({{0, 0}, {2, 1}, {4, 0}})) << "around it";
  close(1);
  EXPECT_EQ(Text(MapManager::GetPath({0, 0}, {4, 0})), Text({{0, 0}}));
  EXPECT_EQ(Text(MapManager::GetPath({2, 0}, {4, 0})), Text({{2, 0}, {4, 0}})) << "who is inside gets out";
  // A list in which no monster is left to kill opens the area, so the straight way is back.
  MapManager::LimitList[0].DestMonsterInfo = {{"Slime", 0}};
  EXPECT_EQ(Text(MapManager::GetPath({0, 0}, {4, 0})), Text({{0, 0}, {4, 0}}));
  MapManager::ClearLimitArea();
}

TEST(Map, AHeroOffTheGroundFindsBack) {
  Map map({"..####..",  //
           "..####.."});
  // From x = 2.9 the ground at 1 is 1.9 away and that at 6 is 3.1. From 4.1 it is the other way
  // round, and the height of 3 is kept.
  EXPECT_EQ(MapManager::NearestGround({2.9f, 0, 1}), Vector3(1, 0, 1));
  EXPECT_EQ(MapManager::NearestGround({4.1f, 3, 0.2f}), Vector3(6, 3, 0));
  // The nearest ground becomes a corner of its own, so the hero first steps back onto the map and
  // then walks on.
  EXPECT_EQ(Text(MapManager::GetPath({2.9f, 1}, {0, 0})), Text({{2.9f, 1}, {1, 1}, {0, 0}}));
  MapManager::LoadGrid("NoSuchMap");
  EXPECT_FALSE(MapManager::NearestGround({0, 0, 0}));
}

TEST(Map, WithoutAGridFileTheZoneLoadsButNobodyWalks) {
  World world;
  MapManager::LoadGrid("NoSuchMap");
  EXPECT_EQ(Text(MapManager::GetPath({0, 0}, {1, 1})), Text({{0, 0}}));
  EXPECT_FALSE(MapManager::IsWalkable({0, 0, 0}));
}

TEST(Map, TheMeshCoversExactlyTheWalkableCells) {
  Map map({"..##..",  //
           "......",  //
           ".#..#."});
  RandomSource chance(3);
  for (int i = 0; i < 2000; ++i) {
    const Vector3 point(chance.RangeFloat(-1, 7), chance.RangeFloat(-3, 3), chance.RangeFloat(-1, 4));
    auto [x, y] = MapManager::Vec2ToGridPos({point.x, point.z});
    // Cells are centred on whole numbers, so their borders lie at halves. A point such as 2.48 is
    // within 0.05 of one and is skipped, as rounding and the mesh's edges may disagree there.
    auto nearEdge = [](float v) { return std::abs(std::abs(v - std::floor(v)) - 0.5f) < 0.05f; };
    if (nearEdge(point.x) || nearEdge(point.z)) continue;
    EXPECT_EQ(MapManager::PointInTriangles(point), MapManager::Grid().IsWalkable(x, y)) << point.x << " " << point.z;
  }
}

TEST(Map, ThingsStandOnTheGround) {
  Map map({"...", "...", "..."});
  EXPECT_EQ(MapManager::GetViewPosition({1, 5, 1}), Vector3(1, 0, 1));
  EXPECT_EQ(MapManager::GetViewPosition({9, 5, 1}), Vector3(9, 5, 1)) << "there is none";
  // The radius of 4 reaches well beyond this map of three by three, so places off the ground must
  // be sorted out. Where there is no ground at all, the centre comes back unchanged.
  for (int i = 0; i < 50; ++i) EXPECT_TRUE(MapManager::IsWalkable(MapManager::GetRandomPosition({1, 0, 1}, 4)));
  EXPECT_EQ(MapManager::GetRandomPosition({50, 3, 50}, 1), Vector3(50, 3, 50));
  Vector3 point;
  // The ray falls two units for each one it goes along x, so from a height of 4 it meets the
  // ground at x = 2.
  EXPECT_TRUE(MapManager::GetPickingPosition({{0, 4, 0}, Vector3(1, -2, 0).Normalised()}, point));
  EXPECT_NEAR(Distance(point, {2, 0, 0}), 0, 1e-4f);
  // Without a collider the position comes back as it was given, and recovering brings the earlier
  // ground back.
  MapManager::SetMeshCollider(nullptr);
  EXPECT_EQ(MapManager::GetRandomPosition({1, 3, 1}, 1), Vector3(1, 3, 1));
  MapManager::RecoverMeshCollider();
  EXPECT_EQ(MapManager::GetViewPosition({1, 5, 1}), Vector3(1, 0, 1));
}

TEST(Map, WalkingAgainstAWallSlidesAlongIt) {
  Map map({"...", "...", "..."});
  ASSERT_TRUE(MapManager::PointInTriangles({0, 0, 0.6f}));
  // The ground ends at x = -0.5. The push leads out over that edge, and the answer is a point one
  // unit along it: z goes from 0.6 to 1.6.
  const Vector3 step = MapManager::GetDirection({0, 0, 0.6f}, {-1, 0, 1.2f});
  EXPECT_NEAR(step.x, 0, 0.05f);
  EXPECT_NEAR(step.z, 1.6f, 0.05f);
}

}  // namespace

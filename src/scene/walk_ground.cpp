/*
 * Turns the grid of a map into flat triangles, and tests rays against the grid itself. SetMap
 * merges the cells into rectangles and cuts each into two triangles, whose corners make the box.
 * Hit leaves the triangles aside: it meets the plane at the object's height and asks the grid
 * about the cell there.
 */
#include "scene/walk_ground.h"

#include <set>

#include "base/callback.h"
#include "engine/core/describe.h"
#include "engine/platform/resource.h"

namespace {

// A small set of rectangles that cover the cells.
struct Block {
  int left, bottom, width, height;
};
// Takes the leftmost cell of the lowest row, grows right, then up while whole rows are present.
// Cells (0,0), (1,0) and (0,1) give a block 2 wide and 1 high, then a single one.
std::vector<Block> Blocks(const std::vector<Cell>& cells) {
  std::set<std::pair<int, int>> left;  // row, column
  for (Cell cell : cells) left.insert({cell.y, cell.x});
  std::vector<Block> blocks;
  while (!left.empty()) {
    // Copied, because the erasing below removes this element while y and x are still in use.
    const auto [y, x] = *left.begin();
    Block block{x, y, 1, 1};
    while (left.count({y, x + block.width})) ++block.width;
    auto rowIsFree = [&](int row) {
      for (int i = 0; i < block.width; ++i)
        if (!left.count({row, x + i})) return false;
      return true;
    };
    while (rowIsFree(y + block.height)) ++block.height;
    for (int row = 0; row < block.height; ++row)
      for (int i = 0; i < block.width; ++i) left.erase({y + row, x + i});
    blocks.push_back(block);
  }
  return blocks;
}

// A point on an edge counts as outside, so the triangles overlap a little.
void AddTriangles(const Block& b, std::vector<Vector3>& corners) {
  constexpr float Over = 0.01f;
  // Cells are centred on whole numbers: a block from 0 with width 2 reaches from -0.51 to 1.51.
  const float left = b.left - 0.5f - Over, right = b.left + b.width - 0.5f + Over;
  const float low = b.bottom - 0.5f - Over, high = b.bottom + b.height - 0.5f + Over;
  const Vector3 below[] = {{left, 0, low}, {right, 0, high}, {right, 0, low}};
  // Two corners are pushed out further, so the triangles overlap along the diagonal too.
  const Vector3 above[] = {{left, 0, low - Over}, {left, 0, high}, {right + Over, 0, high}};
  corners.insert(corners.end(), std::begin(below), std::end(below));
  corners.insert(corners.end(), std::begin(above), std::end(above));
}

}  // namespace

void WalkGround::SetMap(const std::string& map) {
  m_map = map;
  corners.clear();
  m_box = {};
  std::string bytes;
  Guarded("walkable ground", [&] {
    if (!Resource::Read("Grid/" + map + ".bytes", bytes)) throw std::runtime_error("there is no grid for " + map);
    const auto cells = WalkGridFile::Read(bytes).cells;
    m_grid = WalkGrid(cells);
    for (const Block& block : Blocks(cells)) AddTriangles(block, corners);
  });
  for (const Vector3& corner : corners) m_box.Add(corner);
}

std::optional<float> WalkGround::Hit(const Ray& ray, float longest) const {
  const float height = object->Position().y;
  if (ray.direction.y == 0) return {};
  const float distance = (height - ray.origin.y) / ray.direction.y;
  // Negative means that the plane lies behind the ray; in this form the test turns away NaN too.
  if (!(distance >= 0 && distance <= longest)) return {};
  const Vector3 point = ray.At(distance) - object->Position();
  const Cell cell = Cell::At({point.x, point.z});
  return m_grid.IsWalkable(cell.x, cell.y) ? std::optional(distance) : std::nullopt;
}

DESCRIBE(WalkGround) { type.Property("map", &T::Map, &T::SetMap); }

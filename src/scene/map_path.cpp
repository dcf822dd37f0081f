/*
 * Holds the grid of walkable cells and turns searches on it into corners to walk along. FindPath
 * yields cells, CheckDirect picks those that a straight line can pass over, and CornersOf drops
 * them and puts the exact end points in place of the first and last cell. GetPath searches a copy
 * of the grid with the closed areas blocked; GetWayAround uses the plain grid.
 */
#include <cmath>

#include "base/callback.h"
#include "engine/platform/resource.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"
#include "scene/path_finder.h"

namespace MapManager {
namespace {
WalkGrid grid({});
bool hasGrid = false;  // a zone has been loaded
}  // namespace

const WalkGrid& Grid() { return grid; }

void LoadGrid(const std::string& scene) {
  // Emptied first, so that a failed read leaves no cells of the last zone behind.
  grid = WalkGrid({});
  hasGrid = true;
  Guarded("walkable cells", [&] {
    std::string bytes;
    if (!Resource::Read("Grid/" + scene + ".bytes", bytes)) throw std::runtime_error("there is no grid for " + scene);
    grid = WalkGrid(WalkGridFile::Read(bytes).cells);
  });
}

bool IsDirect(Vector3 start, Vector3 end) {
  return grid.IsDirect(Cell::At({start.x, start.z}), Cell::At({end.x, end.z}));
}

std::vector<int> CheckDirect(const WalkGrid& on, int startIndex, const std::vector<Cell>& route) {
  std::vector<int> skipped;
  const int last = static_cast<int>(route.size()) - 1;
  // The anchor is the last corner kept. With cells 0 to 3, if 0 sees 2 but not 3, cell 1 is
  // skipped and 2 becomes the next anchor.
  for (int anchor = startIndex, i = startIndex; i + 2 <= last;)
    if (on.IsDirect(route[anchor], route[i + 2])) skipped.push_back(++i);
    else anchor = ++i;
  return skipped;
}

static std::deque<Vec2> CornersOf(const WalkGrid& on, std::vector<Cell> route, Vec2 from, Vec2 to) {
  const std::vector<int> skipped = CheckDirect(on, 0, route);
  // Erased from the back, so that the smaller indices still fit.
  for (auto index = skipped.rbegin(); index != skipped.rend(); ++index) route.erase(route.begin() + *index);
  std::deque<Vec2> corners{from};
  for (std::size_t i = 1; i + 1 < route.size(); ++i)
    corners.emplace_back(static_cast<float>(route[i].x), static_cast<float>(route[i].y));
  corners.push_back(to);
  return corners;
}

std::deque<Vec2> GetWayAround(Vec2 from, Vec2 to) {
  if (!grid.LeadsOff(from, to)) return {to};
  const std::vector<Cell> route = FindPath(grid, Cell::At(from), Cell::At(to));
  // When the search fails the actor goes straight on rather than stopping.
  if (route.empty()) return {to};
  std::deque<Vec2> corners = CornersOf(grid, route, from, to);
  corners.pop_front();
  return corners;
}

std::optional<std::deque<Vec2>> GetPath(Vec2 from, Vec2 to) {
  if (!hasGrid) return {};
  const WalkGrid open = OpenGrid(from);
  const Cell start = Cell::At(from), end = Cell::At(to);
  const bool isOff = !open.IsWalkable(start.x, start.y);
  const Cell first = isOff ? open.Nearest(from).value_or(start) : start;
  std::vector<Cell> route = FindPath(open, first, end);
  if (route.empty()) {
    // A way on the full grid but not on the open one means that a closed area is the reason.
    if (!FindPath(grid, first, end).empty()) TellOfClosedArea();
    return std::deque<Vec2>{from};
  }
  // CornersOf replaces the first cell by `from`; without this extra cell the nearest walkable one
  // would be lost.
  if (isOff) route.insert(route.begin(), start);  // first back to the ground
  return CornersOf(open, std::move(route), from, to);
}

}  // namespace MapManager

#include "scene/path_finder.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <queue>
#include <unordered_map>

// Jump point search: on open ground it looks only at cells where the way might have to turn.
namespace {

struct Search {
  const WalkGrid& grid;
  Cell goal;

  bool Free(int x, int y) const { return grid.IsWalkable(x, y); }

  // Whether a shortest way may enter the cell in the first direction and leave it in the second. If not, the next cell
  // can be reached just as well without this one.
  bool GoesOn(Cell c, int cameX, int cameY, int dx, int dy) const {
    if (!cameX && !cameY) return true;  // the beginning
    if (cameX && cameY)
      return (dx == cameX && dy == cameY) || (dx == cameX && !dy) || (!dx && dy == cameY) ||
             (dx == -cameX && dy == cameY && !Free(c.x - cameX, c.y)) ||
             (dx == cameX && dy == -cameY && !Free(c.x, c.y - cameY));
    if (cameX) return dx == cameX && (!dy || !Free(c.x, c.y + dy));
    return dy == cameY && (!dx || !Free(c.x + dx, c.y));
  }

  // Whether a neighbour of the cell is best reached through it.
  bool MustTurn(Cell c, int dx, int dy) const {
    if (dx && dy)
      return (!Free(c.x - dx, c.y) && Free(c.x - dx, c.y + dy)) || (!Free(c.x, c.y - dy) && Free(c.x + dx, c.y - dy));
    if (dx) return (!Free(c.x, c.y + 1) && Free(c.x + dx, c.y + 1)) || (!Free(c.x, c.y - 1) && Free(c.x + dx, c.y - 1));
    return (!Free(c.x + 1, c.y) && Free(c.x + 1, c.y + dy)) || (!Free(c.x - 1, c.y) && Free(c.x - 1, c.y + dy));
  }

  // Moves c to the next cell in that direction where the way could turn; false if a wall comes first.
  bool Jump(Cell& c, int dx, int dy) const {
    for (;;) {
      c = {c.x + dx, c.y + dy};
      if (!Free(c.x, c.y)) return false;
      if (c == goal || MustTurn(c, dx, dy)) return true;
      if (dx && dy) {
        Cell across = c, up = c;
        if (Jump(across, dx, 0) || Jump(up, 0, dy)) return true;
      }
    }
  }
};

std::uint64_t CellKey(Cell c) {
  return std::uint64_t(static_cast<std::uint32_t>(c.x)) << 32 | static_cast<std::uint32_t>(c.y);
}
double Away(Cell a, Cell b) { return std::hypot(double(a.x) - b.x, double(a.y) - b.y); }
int Sign(int value) { return (value > 0) - (value < 0); }

struct Candidate {
  double estimate;
  Cell cell;
  bool operator<(const Candidate& o) const { return estimate > o.estimate; }  // the shortest on top
};
struct Known {
  double cost;
  Cell from;
  bool done = false;
};

}  // namespace

std::vector<Cell> FindPath(const WalkGrid& grid, Cell from, Cell to) {
  if (!grid.IsWalkable(to.x, to.y)) return {};
  const Search search{grid, to};
  std::unordered_map<std::uint64_t, Known> known{{CellKey(from), {0, from}}};
  std::priority_queue<Candidate> open;
  open.push({Away(from, to), from});

  while (!open.empty()) {
    const Cell cell = open.top().cell;
    open.pop();
    Known& here = known.at(CellKey(cell));
    if (here.done) continue;
    here.done = true;
    if (cell == to) break;
    const double cost = here.cost;
    const int cameX = Sign(cell.x - here.from.x), cameY = Sign(cell.y - here.from.y);
    for (int dx = -1; dx <= 1; ++dx)
      for (int dy = -1; dy <= 1; ++dy) {
        if ((!dx && !dy) || !search.GoesOn(cell, cameX, cameY, dx, dy)) continue;
        Cell next = cell;
        if (!search.Jump(next, dx, dy)) continue;
        const double total = cost + Away(cell, next);
        auto [it, isNew] = known.try_emplace(CellKey(next), Known{total, cell});
        if (!isNew && (it->second.done || it->second.cost <= total)) continue;
        it->second = {total, cell};
        open.push({total + Away(next, to), next});
      }
  }

  auto last = known.find(CellKey(to));
  if (last == known.end() || !last->second.done) return {};
  std::vector<Cell> path{to};
  while (path.back() != from) path.push_back(known.at(CellKey(path.back())).from);
  std::reverse(path.begin(), path.end());
  return path;
}

#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "config/vec2.h"

// A square of the ground, one world unit wide. A position lies in the cell of its nearest whole numbers.
struct Cell {
  int x = 0, y = 0;
  static Cell At(Vec2 position);  // halves go to the even neighbour
  friend bool operator==(const Cell&, const Cell&) = default;
};

bool IntersectionGrid(Cell line, int x, int y);  // the cell lies on the line from (0, 0) in that direction

// The file "Grid/<map>.bytes": little-endian, a 64-bit float, a 32-bit count, then two 32-bit numbers for each cell.
struct WalkGridFile {
  double version = 0;
  std::vector<Cell> cells;
  static WalkGridFile Read(std::string_view bytes);  // throws when the file is shorter than it says
};

// The cells of a map on which units may stand. All others are blocked.
class WalkGrid {
 public:
  explicit WalkGrid(const std::vector<Cell>& cells);
  bool IsWalkable(int x, int y) const;
  bool IsDirect(Cell from, Cell to) const;        // nothing blocked lies near the line
  bool LeadsOff(Vec2 from, Vec2 to) const;        // the straight way leaves the walkable cells
  void Block(Cell from, Cell to);                 // all between these corners, too
  std::optional<Cell> Nearest(Vec2 place) const;  // the nearest walkable one; empty when there is none at all

  // --- nothing in the game calls this
  // Whether one can get there step by step, also diagonally. The last cell must be walkable, the first need not.
  bool HasPath(Cell from, Cell to) const;

 private:
  std::int64_t PlaceOf(int x, int y) const;  // -1 outside
  std::int64_t m_left = 0, m_bottom = 0, m_width = 0, m_height = 0;
  std::vector<bool> m_walkable;
};

/*
 * Reads a list of walkable cells from bytes and answers questions about movement on them. The
 * constructor lays the cells out row by row in one array of flags that covers their bounding box,
 * and PlaceOf turns coordinates into an index there. Straight lines, sampled ways, the nearest
 * cell and reachability are all worked out from these flags. Block clears flags later, so answers
 * given before it may no longer hold.
 */
#include "config/walk_grid.h"

#include "base/number.h"

namespace {
// No map is that large; a damaged file must not take all memory.
constexpr std::int64_t MaxArea = 1 << 28;

// Puts the bytes together by shifting, so the result doesn't depend on the byte order of the
// machine. The caller must have checked that enough bytes follow at.
template <class T>
T ReadLittleEndian(std::string_view bytes, std::size_t at) {
  using Bits = std::conditional_t<sizeof(T) == 8, std::uint64_t, std::uint32_t>;
  Bits bits = 0;
  for (std::size_t i = 0; i < sizeof(T); ++i) bits |= Bits(static_cast<unsigned char>(bytes[at + i])) << (8 * i);
  return std::bit_cast<T>(bits);
}
}  // namespace

Cell Cell::At(Vec2 position) { return {base::Nearest(position.x), base::Nearest(position.y)}; }

// Layout: a double, a 32-bit count at byte 8, then from byte 12 two 32-bit numbers, x and y, for
// each cell. Bytes after the last counted cell are ignored.
WalkGridFile WalkGridFile::Read(std::string_view bytes) {
  constexpr std::size_t Head = 12, Each = 8;
  if (bytes.size() < Head) throw std::runtime_error("the grid file has no head");
  WalkGridFile file{ReadLittleEndian<double>(bytes, 0), {}};
  const int count = ReadLittleEndian<std::int32_t>(bytes, 8);
  // Checked before reserve, so a wrong count can't claim memory. 28 bytes have room for (28 - 12)
  // / 8 = 2 cells; a count of 3 throws.
  if (count < 0 || static_cast<std::size_t>(count) > (bytes.size() - Head) / Each)
    throw std::runtime_error("the grid file is shorter than its number of cells");
  file.cells.reserve(count);
  for (std::size_t at = Head; file.cells.size() < static_cast<std::size_t>(count); at += Each)
    file.cells.push_back({ReadLittleEndian<std::int32_t>(bytes, at), ReadLittleEndian<std::int32_t>(bytes, at + 4)});
  return file;
}

WalkGrid::WalkGrid(const std::vector<Cell>& cells) {
  // Without cells minmax_element gives the end, which must not be dereferenced below.
  if (cells.empty()) return;
  auto [left, right] = std::minmax_element(cells.begin(), cells.end(), [](Cell a, Cell b) { return a.x < b.x; });
  auto [bottom, top] = std::minmax_element(cells.begin(), cells.end(), [](Cell a, Cell b) { return a.y < b.y; });
  m_left = left->x;
  m_bottom = bottom->y;
  // Both edges belong to the box: (2, 5) and (4, 6) make it 3 wide and 2 high, and (4, 6) gets
  // place 1 * 3 + 2 = 5.
  m_width = right->x - m_left + 1;
  m_height = top->y - m_bottom + 1;
  // Divides instead of multiplying, so the test can't overflow; the height is at least 1 here.
  if (m_width > MaxArea / m_height) throw std::runtime_error("the cells of the grid file lie too far apart");
  m_walkable.resize(m_width * m_height);
  for (Cell cell : cells) m_walkable[PlaceOf(cell.x, cell.y)] = true;
}

// Gives -1 outside the box, which callers must test before indexing. Without the check of the
// column, a cell beyond the right edge would land in the next row.
std::int64_t WalkGrid::PlaceOf(int x, int y) const {
  const std::int64_t column = x - m_left, row = y - m_bottom;
  return column < 0 || column >= m_width || row < 0 || row >= m_height ? -1 : row * m_width + column;
}

bool WalkGrid::IsWalkable(int x, int y) const {
  const std::int64_t place = PlaceOf(x, y);
  return place >= 0 && m_walkable[place];
}

// Whether the cell at (x, y) is closer than half a cell's diagonal to the endless line through (0,
// 0) along line, compared in squares. For line (2, 1), cell (1, 0) gives 1 / 5 and counts, (2, 0)
// gives 4 / 5 and doesn't. For (1, 1), cell (1, 0) gives exactly 0.5, so a diagonal step isn't
// stopped by the corners beside it. The line must not be (0, 0).
bool IntersectionGrid(Cell line, int x, int y) {
  const auto a = static_cast<float>(line.y), b = static_cast<float>(-line.x);
  const float across = x * a + y * b;
  return across * across / (a * a + b * b) < 0.5f;
}

bool WalkGrid::IsDirect(Cell from, Cell to) const {
  // Also keeps a line of no length away from IntersectionGrid, which would divide by zero.
  if (from == to) return true;
  if (!IsWalkable(from.x, from.y) || !IsWalkable(to.x, to.y)) return false;  // also for cells far off the map
  const Cell line{to.x - from.x, to.y - from.y};
  for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x)
    for (int y = std::min(from.y, to.y); y <= std::max(from.y, to.y); ++y)
      if (IntersectionGrid(line, x - from.x, y - from.y) && !IsWalkable(x, y)) return false;
  return true;
}

bool WalkGrid::LeadsOff(Vec2 from, Vec2 to) const {
  constexpr double Step = 0.25, Longest = 1000;  // in cells; no map is as large as Longest
  const double length = Vec2::GetRange(from, to);
  // Written with a negation so that a NaN length ends here too, before the conversion to int.
  if (!(length < Longest)) return true;
  // One more than fits keeps each step below a quarter cell and the divisor above zero: length 1
  // gives 5 steps of 0.2.
  const int steps = static_cast<int>(length / Step) + 1;
  bool isOn = false;
  for (int i = 0; i <= steps; ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(steps);
    const Cell cell = Cell::At(from * (1 - part) + to * part);
    // Counts only after a walkable cell was met, so a way may start off the grid and come onto it.
    // A way that never touches a walkable cell gives false.
    if (!IsWalkable(cell.x, cell.y) && isOn) return true;
    isOn = isOn || IsWalkable(cell.x, cell.y);
  }
  return false;
}

// Both corners are included and from must be the lower one on each axis, otherwise the loops do
// nothing. Parts outside the box are skipped.
void WalkGrid::Block(Cell from, Cell to) {
  for (int x = from.x; x <= to.x; ++x)
    for (int y = from.y; y <= to.y; ++y)
      if (const std::int64_t place = PlaceOf(x, y); place >= 0) m_walkable[place] = false;
}

std::optional<Cell> WalkGrid::Nearest(Vec2 place) const {
  std::optional<Cell> nearest;
  float shortest = 0;
  for (std::int64_t i = 0; i < static_cast<std::int64_t>(m_walkable.size()); ++i) {
    if (!m_walkable[i]) continue;
    // The reverse of PlaceOf: with width 3, place 5 is column 2 of row 1.
    const Cell cell{static_cast<int>(m_left + i % m_width), static_cast<int>(m_bottom + i / m_width)};
    const float x = static_cast<float>(cell.x) - place.x, y = static_cast<float>(cell.y) - place.y;
    // The strict comparison keeps the first of equally near cells, the one in the lower row, then
    // further left.
    if (const float way = x * x + y * y; !nearest || way < shortest) std::tie(nearest, shortest) = std::pair(cell, way);
  }
  return nearest;
}

// Floods over all eight neighbours from a stack, so it tells whether a way exists, not which is
// short. The start itself needn't be walkable.
bool WalkGrid::HasPath(Cell from, Cell to) const {
  if (!IsWalkable(to.x, to.y)) return false;
  std::vector<bool> seen(m_walkable.size());
  std::vector<Cell> open{from};
  while (!open.empty()) {
    const Cell cell = open.back();
    open.pop_back();
    if (cell == to) return true;
    for (int dx = -1; dx <= 1; ++dx)
      for (int dy = -1; dy <= 1; ++dy) {
        const std::int64_t place = PlaceOf(cell.x + dx, cell.y + dy);
        if (place < 0 || !m_walkable[place] || seen[place]) continue;
        // Marked when pushed, not when popped, so neighbours can't push the same cell again and
        // the search ends.
        seen[place] = true;
        open.push_back({cell.x + dx, cell.y + dy});
      }
  }
  return false;
}

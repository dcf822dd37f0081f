/*
 * Places the active children in rows or columns of equal cells, after Sort has had its chance to
 * rearrange the list.
 */
#include "engine/widgets/grid.h"

#include "engine/core/describe.h"

namespace engine {

// Rounds up: 7 cells at 3 per line take (7 + 2) / 3 = 3 lines. Without a limit all share one line,
// and no cells take none.
int Grid::Lines(int cells) const { return perLine > 0 ? (cells + perLine - 1) / perLine : std::min(cells, 1); }

void Grid::Reposition() {
  std::vector<base::Ptr<Object>> cells;
  for (Object* child : object->Children())
    if (child->Active()) cells.push_back(child);
  if (cells.empty()) return;
  Sort(cells);

  int count = static_cast<int>(cells.size()), lines = Lines(count);
  // A line that isn't full is centred by the cells it really has.
  int line = perLine > 0 ? std::min(perLine, count) : count;
  bool right = flow == GridFlow::Right;
  Vector2 start;
  if (pivot == GridPivot::Centre) {
    float columns = static_cast<float>(right ? line : lines), rows = static_cast<float>(right ? lines : line);
    // Three columns of 200 start at -200 and end at 200. Rows start at the top and go down, as y
    // grows upwards.
    start = {-(columns - 1) * cellWidth / 2, (rows - 1) * cellHeight / 2};
  }
  for (int i = 0; i < count; ++i) {
    auto& cell = cells[static_cast<std::size_t>(i)];
    float column = static_cast<float>(right ? i % line : i / line),
          row = static_cast<float>(right ? i / line : i % line);
    cell->SetLocalPosition({start.x + column * cellWidth, start.y - row * cellHeight, cell->LocalPosition().z});
  }
}

COMPONENT(Grid, cellWidth, cellHeight, flow, perLine, pivot, Reposition)

}  // namespace engine

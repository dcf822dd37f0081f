/*
 * Lays out the active children in rows and columns in two passes. The first measures each child
 * and grows its column and row to the largest box plus padding; the second sets the places cell by
 * cell, and then laidOut fires. Both passes derive column and row from the same index, so Sort()
 * has to fix the order before measuring starts.
 */
#include "engine/widgets/table.h"

#include "engine/core/describe.h"
#include "engine/widgets/widget.h"

namespace engine {

void Table::Reposition() {
  struct Cell {
    base::Ptr<Object> object;
    Bounds box;  // around the cell's own place, in the table's units
  };
  std::vector<base::Ptr<Object>> order;
  for (Object* child : object->Children())
    if (child->Active()) order.push_back(child);
  Sort(order);

  std::size_t perRow = columns > 0 ? static_cast<std::size_t>(columns) : std::max<std::size_t>(1, order.size());
  std::vector<Cell> cells;
  std::vector<float> widths(perRow), heights(order.size() / perRow + 1);
  for (std::size_t i = 0; i < order.size(); ++i) {
    Bounds own = Widget::Bounds(order[i]), box;
    const Vector3& scale = order[i]->LocalScale();
    // A child without widgets counts as a point, so it still gets a cell, at least twice the
    // padding in size.
    if (own.Empty()) own.Add({0, 0, 0});
    box.Add(Scaled(own.low, scale));
    box.Add(Scaled(own.high, scale));
    Vector3 size = box.Size();
    widths[i % perRow] = std::max(widths[i % perRow], size.x + 2 * padding.x);
    heights[i / perRow] = std::max(heights[i / perRow], size.y + 2 * padding.y);
    cells.push_back({order[i], box});
  }
  float x = 0, y = 0;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    auto& [cell, box] = cells[i];
    float row = heights[i / perRow];
    float top = upwards ? y + row : y;  // contents stand at the top of their cell
    cell->SetLocalPosition({x + padding.x - box.low.x, top - padding.y - box.high.y, cell->LocalPosition().z});
    x += widths[i % perRow];
    if ((i + 1) % perRow) continue;
    x = 0;
    y += upwards ? row : -row;
  }
  laidOut();
}

COMPONENT(Table, columns, padding, upwards, Reposition)

}  // namespace engine

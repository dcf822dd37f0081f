#pragma once
#include <vector>

#include "base/callback.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {

// Like a grid, with columns and rows as large as their contents. The first cell's upper left corner, or lower left one
// when it grows upwards, lies at the table's place.
class Table : public Component {
 public:
  int columns = 1;  // 0 = no limit
  Vector2 padding;  // on each side of a cell
  bool upwards = false;
  base::Signal<> laidOut;  // after each layout

  // The children whose own flag is on, in child order, keeping their z.
  virtual void Reposition();

 protected:
  virtual void Sort(std::vector<base::Ptr<Object>>& /*cells*/) {}  // changes the places, not the child order
};

}  // namespace engine

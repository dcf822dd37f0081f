#pragma once
#include <vector>

#include "base/callback.h"
#include "engine/component.h"
#include "engine/math.h"

namespace engine {

// Like a grid, with columns and rows as large as their contents.
class Table : public Component {
 public:
  int columns = 1;  // 0 = no limit
  Vector2 padding;  // on each side of a cell
  bool upwards = false;
  base::Signal<> laidOut;  // after each layout

  virtual void Reposition();

 protected:
  virtual void Sort(std::vector<base::Ptr<Object>>& /*cells*/) {}
};

}  // namespace engine

#pragma once
#include <vector>

#include "engine/core/component.h"

namespace engine {

enum class GridFlow { Right, Down };  // where the next child goes
enum class GridPivot { Left, Centre };

// Places its children in cells, at once, when Reposition() is called; otherwise it never moves anything.
class Grid : public Component {
 public:
  float cellWidth = 200, cellHeight = 200;
  GridFlow flow = GridFlow::Right;
  int perLine = 0;                    // 0 = no limit
  GridPivot pivot = GridPivot::Left;  // the first cell at the grid's place, or the middle of all

  int Lines(int cells) const;  // how many lines so many cells take

  // The children whose own flag is on, in child order, keeping their z.
  virtual void Reposition();

 protected:
  virtual void Sort(std::vector<base::Ptr<Object>>& /*cells*/) {}  // changes the places, not the child order
};

}  // namespace engine

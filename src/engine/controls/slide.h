#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/object.h"

// When a thing is used up, its row leaves the list, and the others slide under a finger that has aimed before. Nobody
// sees that at once, so for a moment a tap means the row that lay there. Rows are known again by what they show.
namespace engine::Slide {

struct Row {
  bool operator==(const Row& o) const { return look == o.look && area == o.area; }
  base::Ref<Object> object;
  std::string look;
  Rect area;  // in pixels
};
std::vector<Row> RowsOf(const Object& list);  // none before they have been seen
void Begin(Object& list, std::vector<Row> before);

// A finger comes down on `there`, which may be nothing: returns what it means.
base::Ptr<Object> MeantAt(Vector2 position, base::Ptr<Object> there);

}  // namespace engine::Slide

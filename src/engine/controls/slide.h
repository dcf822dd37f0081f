#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/object.h"

// What is used up leaves its list, and the others slide under a finger that has aimed before. Nobody sees that at once:
// for a moment a tap there means what lay there. Rows are known again by what they show.
namespace engine::Slide {

struct Row {
  bool operator==(const Row& o) const { return look == o.look && area == o.area; }
  base::Ref<Object> object;
  std::string look;
  Rect area;  // in pixels
};
std::vector<Row> RowsOf(const Object& list);  // none before they have been seen
void Begin(Object& list, std::vector<Row> before);

// What a finger means that comes down on `there`, which may be nothing.
base::Ptr<Object> MeantAt(Vector2 position, base::Ptr<Object> there);

}  // namespace engine::Slide

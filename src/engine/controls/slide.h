#pragma once
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/object.h"

// When an item is used up, its row disappears and the next rows move up, perhaps under a finger about to tap. So for a
// moment a tap counts for the row that was there before. Rows are recognised by what they show.
namespace engine::Slide {

struct Row {
  bool operator==(const Row& o) const { return look == o.look && area == o.area; }
  base::Ref<Object> object;
  std::string look;
  Rect area;  // in pixels
};
std::vector<Row> RowsOf(const Object& list);  // empty if the player can't have seen them yet
void Begin(Object& list, std::vector<Row> before);

// Returns what the player means by a press on `there`, which may be null.
base::Ptr<Object> MeantAt(Vector2 position, base::Ptr<Object> there);

}  // namespace engine::Slide

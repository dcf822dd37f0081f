#pragma once
#include <pugixml.hpp>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/object.h"

namespace engine {

// Where the elements of a template go, worked out once while it is built.
//
//   <Row gap padding align spread>      side by side; align top|centre|bottom|stretch across
//   <Column gap padding align spread>   one below the other; align left|centre|right|stretch across
//   <Stack> and every other element     one over the other
//   spread start|centre|end|between     what to do with room that nobody takes
//   size="480,*"   width and height: a number, a share of the room that is left ("*", "2*"), or empty = natural
//   at="top left"  the place inside the parent, in a Stack or out of the row; offset="8,-8" from there (y up)
//   pos="120,40"   from the parent's centre (y up) to the pivot
//   position="0,1.5,0"   in space: exactly there, whatever lies around it
struct LayoutBox {
  pugi::xml_node source;
  base::Ptr<Object> object;  // null for a nameless layout
  bool ground = false;       // a nameless picture: what lies on it belongs to the object around both
  std::vector<LayoutBox> children;
  Vector2 natural;
  Rect rect;  // within the root: x right, y up from its bottom left
};

void Measure(LayoutBox& box);                       // natural sizes, from the leaves up
void Arrange(LayoutBox& box, const Rect& rect);     // rectangles, from the root down
void PlaceObjects(LayoutBox& box, Vector2 origin);  // onto the objects and their widgets
bool IsLayoutAttribute(std::string_view name);

}  // namespace engine

#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {
class Label;
class Atlas;
}  // namespace engine

// Small pictures in a text. "%" and a sprite's name of four letters or digits leave a gap of blanks, over which the
// caller places the picture.
namespace UI {

struct IconText {
  struct Icon {
    std::string sprite;
    Vector2 offset;  // of the gap's left end, from the place of a label with its pivot at the left
  };
  std::string text;
  std::vector<Icon> icons;
  float gap = 0;    // the width of the blanks
  float width = 0;  // of the longest line
};
// Breaks the text into lines that fit the label. Other uses of "%" stay as they are.
IconText LayOutIcons(std::string_view message, const Label& label, const Atlas* atlas);

}  // namespace UI

#pragma once
#include <string_view>

#include "engine/core/math.h"
#include "engine/text/font.h"

// Measuring text for code that places its own pieces. Positions count UTF-16 units.
namespace engine::TextMeasure {

struct Settings {
  base::Shared<Font> font;  // null: the default one
  int size = 20;
  FontStyle style = FontStyle::Normal;
  float scale = 1;
  int spacing = 0;
  bool markup = true;
};
Settings& Current();  // shared by everyone: set it, then measure

Vector2 Size(std::string_view text);                              // counts blanks, not codes
std::optional<int> CodeEnd(std::string_view text, int position);  // the end of the markup code that starts there
const Symbol* SymbolAt(std::string_view text,
                       int position);  // the first in list order whose whole sequence stands there
std::optional<int> CodeEnd(std::u16string_view text, int position);
const Symbol* SymbolAt(std::u16string_view text, int position);

}  // namespace engine::TextMeasure

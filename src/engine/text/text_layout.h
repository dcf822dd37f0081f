#pragma once
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/text/font.h"

namespace engine {

// Markup inside of texts: [RRGGBB] … [-] and [b] … [/b].
struct MarkupCode {
  enum Kind { None, Colour, EndColour, Bold, EndBold } kind = None;
  int length = 0;
  Color colour;
};
MarkupCode ReadCode(std::string_view text);                         // at its start
const Symbol* FindSymbol(const Font& font, std::string_view text);  // also at its start

// Whether a line may end between the two: after a word, and anywhere in Chinese text, except before closing and after
// opening marks.
bool MayBreak(char32_t before, char32_t after);

struct TextRules {
  const Font& font;
  int size = 20;
  float spacing = 0;
  int maxLines = 0;
  float wrapWidth = 0;  // 0 = lines end only where the text says so
  bool markup = true;
};

// Where every letter of a text goes, in UI units.
struct TextLayout {
  struct Letter {
    char32_t character;  // 0 for a symbol
    float x, advance;
    int line;
    std::uint16_t colour;  // into `colours`; 0 = the label's own
    bool bold;
    const Symbol* symbol;
  };
  std::vector<Letter> letters;
  std::vector<Color> colours;
  std::vector<float> lineWidths;
  float width = 0;     // of the longest line
  bool isCut = false;  // there were more lines
  int Lines() const { return static_cast<int>(lineWidths.size()); }

  void LayOut(std::string_view text, const TextRules& rules);

 private:
  void Break(std::size_t at);
  std::vector<std::uint16_t> m_open;  // colours that are not closed yet
};

}  // namespace engine

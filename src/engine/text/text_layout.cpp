/*
 * Places the letters and symbols of a text on lines. LayOut goes through the text once, takes out
 * the markup, and gives each letter a position from the start of its line. When a letter passes
 * the wrap width, Break moves the end of the line down. Surplus lines are then cut and the widths
 * measured. Letters point to the font's symbols, so the font must stay unchanged while a layout is
 * in use.
 */
#include "engine/text/text_layout.h"

#include "base/text.h"
#include "engine/draw/atlas.h"
#include "engine/text/font_face.h"

namespace engine {
namespace {
int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  // Turns upper case into lower case: B, 0x42, becomes b, 0x62, and gives 11.
  c |= 0x20;
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

bool Wide(char32_t c) { return c >= 0x2E80; }
bool Closes(char32_t c) {
  static constexpr std::u32string_view marks = U"，。、；：？！）》」』】〕〉”’…—·,.;:?!)]}%";
  return marks.find(c) != marks.npos;
}
bool Opens(char32_t c) {
  static constexpr std::u32string_view marks = U"（《「『【〔〈“‘([{";
  return marks.find(c) != marks.npos;
}
}  // namespace

const Symbol* FindSymbol(const Font& font, std::string_view text) {
  // The first match wins, so a sequence that begins with another one must stand before it. Without
  // a picture in the atlas, the characters are laid out as plain text.
  for (auto& s : font.symbols)
    if (!s.sequence.empty() && text.starts_with(s.sequence) && font.atlas && font.atlas->Find(s.spriteName)) return &s;
  return nullptr;
}

bool MayBreak(char32_t before, char32_t after) {
  if (before == ' ') return true;
  // Comes before the test for wide characters: a line can end after "，" but not before it.
  if (after == ' ' || Closes(after) || Opens(before)) return false;
  return Wide(before) || Wide(after);
}

MarkupCode ReadCode(std::string_view text) {
  if (text.size() < 3 || text[0] != '[') return {};
  if (text.starts_with("[-]")) return {MarkupCode::EndColour, 3, {}};
  if (text.starts_with("[b]")) return {MarkupCode::Bold, 3, {}};
  if (text.starts_with("[/b]")) return {MarkupCode::EndBold, 4, {}};
  // Anything else gives kind None, and LayOut then prints the bracket as text.
  if (text.size() < 8 || text[7] != ']') return {};
  std::uint32_t rgb = 0;
  for (std::size_t i = 1; i < 7; ++i) {
    int digit = HexDigit(text[i]);
    if (digit < 0) return {};
    rgb = rgb << 4 | static_cast<std::uint32_t>(digit);
  }
  return {MarkupCode::Colour, 8, Color::Hex(rgb)};
}

// Moves the letters from there on to a new line.
void TextLayout::Break(std::size_t at) {
  if (at >= letters.size()) return;
  // The first moved letter lands at 0, and the others keep their distances to it.
  float shift = letters[at].x;
  for (std::size_t i = at; i < letters.size(); ++i) {
    letters[i].x -= shift;
    ++letters[i].line;
  }
}

void TextLayout::LayOut(std::string_view text, const TextRules& rules) {
  letters.clear();
  lineWidths.clear();
  m_open.clear();
  colours.assign(1, Color());
  width = 0;
  const FontFace* face = rules.font.Face();
  auto size = static_cast<float>(rules.size);
  bool bold = false;
  float x = 0;
  int line = 0;
  std::size_t lineStart = 0, breakAt = 0;  // the last place where this line may end; 0 = none
  char32_t before = 0;

  auto newLine = [&] {
    x = 0;
    // Nothing is kerned or broken across the line end.
    before = 0;
    ++line;
    lineStart = letters.size();
    breakAt = 0;
  };
  for (std::size_t i = 0; i < text.size();) {
    if (text[i] == '\n' || (rules.markup && text.substr(i, 2) == "\\n")) {
      i += text[i] == '\n' ? 1 : 2;
      newLine();
      continue;
    }
    if (rules.markup && text[i] == '[') {
      if (MarkupCode code = ReadCode(text.substr(i)); code.kind != MarkupCode::None) {
        i += static_cast<std::size_t>(code.length);
        if (code.kind == MarkupCode::Bold || code.kind == MarkupCode::EndBold) bold = code.kind == MarkupCode::Bold;
        // Goes back to the colour around it, or to the label's own. A surplus [-] does nothing.
        // Bold is a plain switch and isn't nested.
        if (code.kind == MarkupCode::EndColour && !m_open.empty()) m_open.pop_back();
        if (code.kind == MarkupCode::Colour) {
          m_open.push_back(static_cast<std::uint16_t>(colours.size()));
          colours.push_back(code.colour);
        }
        continue;
      }
    }
    const Symbol* symbol = rules.font.symbols.empty() ? nullptr : FindSymbol(rules.font, text.substr(i));
    char32_t c = 0;
    float advance = 0;
    if (symbol) {
      i += symbol->sequence.size();
      // A symbol keeps its own width whatever the letter size.
      advance = static_cast<float>(symbol->advance);
    } else {
      c = base::NextCharacter(text, i);
      advance = face ? face->Advance(c) * size : -1;
      // Also skips the characters when there is no face, so the next line can rely on one.
      if (advance < 0) continue;  // an invisible character
      x += face->Kerning(before, c) * size;
    }
    std::size_t at = letters.size();
    if (at > lineStart && MayBreak(before, symbol ? U'中' : c)) breakAt = at;
    letters.push_back({c, x, advance, line, m_open.empty() ? std::uint16_t(0) : m_open.back(), bold, symbol});
    // With width 100 and Chinese letters 30 wide, the fourth ends at 120 and starts the next line.
    // A space never wraps, and 0.01 allows for rounding.
    if (rules.wrapWidth > 0 && c != ' ' && at > lineStart && x + advance > rules.wrapWidth + 0.01f) {
      // A word too long for a line has no such place and is split at this letter.
      std::size_t start = breakAt > lineStart ? breakAt : at;
      Break(start);
      ++line;
      // Break has moved this letter, so the next one must follow from its new position.
      x = letters.back().x;
      lineStart = start;
      breakAt = 0;
    }
    x += advance + rules.spacing;
    before = symbol ? U'中' : c;
  }

  // The line after a final line break counts too: "a\n" has two lines.
  int lines = text.empty() ? 0 : line + 1;
  isCut = rules.maxLines > 0 && lines > rules.maxLines;
  if (isCut) {
    lines = rules.maxLines;
    std::erase_if(letters, [&](const Letter& l) { return l.line >= lines; });
  }
  lineWidths.resize(static_cast<std::size_t>(lines));
  for (auto& l : letters)
    if (rules.wrapWidth <= 0 || l.character != ' ')  // blanks at the end of a wrapped line don't count
      lineWidths[static_cast<std::size_t>(l.line)] = l.x + l.advance;
  for (float w : lineWidths) width = std::max(width, w);
}

}  // namespace engine

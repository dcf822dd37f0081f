/*
 * Measures text with one set of settings for the whole program. Size runs a full layout and scales
 * the result, while CodeEnd and SymbolAt look at a single position, so that code walking through a
 * text can step over what stands there. The UTF-16 overloads convert a short piece from that
 * position on and pass it to the UTF-8 ones at position 0.
 */
#include "engine/text/text_measure.h"

#include "base/text.h"
#include "engine/draw/atlas.h"
#include "engine/text/text_layout.h"

namespace engine::TextMeasure {

Settings& Current() {
  static auto* settings = new Settings;
  return *settings;
}
static const Font& CurrentFont() {
  static const base::Shared<Font> standard = Font::Default();
  return Current().font ? *Current().font : *standard;
}

Vector2 Size(std::string_view text) {
  auto& s = Current();
  TextLayout layout;
  layout.LayOut(text,
                {.font = CurrentFont(), .size = s.size, .spacing = static_cast<float>(s.spacing), .markup = s.markup});
  return Vector2{layout.width, static_cast<float>(layout.Lines() * Font::LineHeight(s.size))} * s.scale;
}

// Codes are plain letters, so their bytes and their UTF-16 units are the same.
std::optional<int> CodeEnd(std::string_view text, int position) {
  if (!Current().markup || position < 0) return std::nullopt;
  auto code = ReadCode(text.substr(base::ByteOf(text, position)));
  return code.kind == MarkupCode::None ? std::nullopt : std::optional(position + code.length);
}
std::optional<int> CodeEnd(std::u16string_view text, int position) {
  if (position < 0 || static_cast<std::size_t>(position) >= text.size() ||
      text[static_cast<std::size_t>(position)] != '[')
    return std::nullopt;
  // Eight units hold a whole [RRGGBB], so the rest of a long text needn't be converted. The inner
  // call counts from the start of the piece: an end of 3 found at position 10 becomes 13.
  auto end = CodeEnd(base::ToUtf8(text.substr(static_cast<std::size_t>(position), 8)), 0);
  return end ? std::optional(*end + position) : std::nullopt;
}

const Symbol* SymbolAt(std::string_view text, int position) {
  const Font& font = CurrentFont();
  if (position < 0 || font.symbols.empty()) return nullptr;
  return FindSymbol(font, text.substr(base::ByteOf(text, position)));
}
const Symbol* SymbolAt(std::u16string_view text, int position) {
  if (position < 0 || static_cast<std::size_t>(position) >= text.size()) return nullptr;
  // No symbol reaches further than the longest one. Without symbols the piece is empty, and the
  // other overload returns null.
  std::size_t longest = 0;
  for (auto& s : CurrentFont().symbols) longest = std::max(longest, static_cast<std::size_t>(s.length));
  return SymbolAt(base::ToUtf8(text.substr(static_cast<std::size_t>(position), longest)), 0);
}

}  // namespace engine::TextMeasure

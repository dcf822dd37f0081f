/*
 * Replaces marks such as "%gold" in a message by gaps and tells where the pictures belong. The
 * message is cut into pieces that can't be broken, and these fill lines up to the label's width.
 * Horizontal places are known as soon as a gap is set; the vertical ones follow at the end, since
 * they depend on the number of lines.
 */
#include "ui/inline_icons.h"

#include "base/text.h"
#include "engine/draw/atlas.h"
#include "engine/text/text_layout.h"
#include "engine/text/text_measure.h"
#include "engine/widgets/label.h"

namespace UI {
namespace {
constexpr std::string_view kGap = "          ";
constexpr std::size_t kName = 4;
constexpr float kLine = 32;  // from one line to the next

// A mark is "%" and four letters or digits: "%gold coins" gives "gold", but the "%" in "50% off"
// stays text. With an atlas the name must be in it too; without one any such name passes.
std::string_view IconAt(std::string_view text, const Atlas* atlas) {
  if (text.size() <= kName || text[0] != '%') return {};
  auto name = text.substr(1, kName);
  for (char c : name)
    if (!std::isalnum(static_cast<unsigned char>(c))) return {};
  return !atlas || atlas->Find(name) ? name : std::string_view();
}

// The next piece that can't be broken, with the markup codes in it.
std::size_t PieceLength(std::string_view text, const Atlas* atlas) {
  std::size_t length = 0;
  char32_t before = 0;
  while (length < text.size() && text[length] != '\n') {
    auto rest = text.substr(length);
    // Codes are taken whole and leave `before` alone, so breaks are judged between the characters
    // around them.
    if (auto end = TextMeasure::CodeEnd(rest, 0)) {
      length += ByteOf(rest, *end);
      continue;
    }
    std::size_t after = length;
    char32_t next = NextCharacter(text, after);
    // The first character is taken without this test, so a piece is never empty and the caller's
    // loop moves on.
    if (before && (MayBreak(before, next) || !IconAt(rest, atlas).empty())) break;
    before = next;
    length = after;
  }
  return length;
}
}  // namespace

IconText LayOutIcons(std::string_view message, const Label& label, const Atlas* atlas) {
  // Measuring uses this shared setting, so it must be in place before the first width is taken.
  TextMeasure::Current() = {
      .font = label.Font(), .size = label.FontSize(), .style = label.FontStyle(), .spacing = label.Spacing()};
  auto width = [](std::string_view text) { return TextMeasure::Size(text).x; };
  IconText result{.gap = width(kGap)};
  float room = static_cast<float>(label.Width());
  std::vector<int> lineOf;
  std::string line;
  // Counts finished lines, one less than the text has at the end. With 2 of them, pictures on the
  // three lines get the heights 38, 6 and -26; on a single line it is 3.
  int lines = 0;
  auto endLine = [&] {
    result.width = std::max(result.width, width(line));
    result.text += line + "\n";
    line.clear();
    ++lines;
  };
  while (!message.empty()) {
    if (message[0] == '\n') {
      endLine();
      message.remove_prefix(1);
      continue;
    }
    auto icon = IconAt(message, atlas);
    std::string piece(icon.empty() ? message.substr(0, PieceLength(message, atlas)) : kGap);
    // A mark takes five characters off the message, however long its gap is.
    message.remove_prefix(icon.empty() ? piece.size() : kName + 1);
    // The line is measured together with the piece, not as a sum of widths. A piece wider than the
    // room stays alone on its line, as an empty line isn't ended.
    if (width(line + piece) > room && !line.empty()) endLine();
    if (!icon.empty()) {
      // Recorded before the gap is appended, so the width so far is the gap's left edge.
      result.icons.push_back({std::string(icon), {width(line), 0}});
      lineOf.push_back(lines);
    }
    line += piece;
  }
  result.width = std::max(result.width, width(line));
  result.text += line;
  // The block of lines is centred on the label's place; pictures sit a little above the middle of their line.
  for (std::size_t i = 0; i < result.icons.size(); ++i)
    result.icons[i].offset.y =
        (static_cast<float>(lines) / 2 - static_cast<float>(lineOf[i])) * kLine + (lines ? 6 : 3);
  return result;
}

}  // namespace UI

/*
 * Reads and writes UTF-8 and cuts, searches and joins texts. NextCharacter() is the one decoder:
 * lengths, positions, the change to UTF-16 and the validity check step through the text with it,
 * so they agree on where a character ends and on what is damaged. ByteOf() turns a position in
 * UTF-16 units into bytes and PositionOf() turns it back, both by counting from the start.
 * Splitting, trimming and replacing work on bytes.
 */
#include "base/text.h"

#include "base/number.h"

namespace base {

char32_t NextCharacter(std::string_view s, std::size_t& i) {
  // Past the end this reads 0, which is no continuation byte, so a character cut off by the end
  // counts as damaged.
  auto byte = [&](std::size_t at) { return at < s.size() ? static_cast<unsigned char>(s[at]) : 0u; };
  // Moves past the lead byte alone; the rest is added at the end if all is well, so after damage
  // the next read starts at the very next byte.
  unsigned lead = byte(i++);
  if (lead < 0x80) return lead;
  int more = lead >= 0xF0 && lead < 0xF5 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC2 ? 1 : 0;
  if (more == 0 || lead >= 0xF5) return 0xFFFD;
  // Keeps the 5, 4 or 3 bits of the lead byte that belong to the character. C3 A9 gives 3, then 3
  // << 6 | 0x29 = 0xE9.
  char32_t c = lead & (0x3F >> more);
  for (int k = 0; k < more; ++k) {
    if ((byte(i + k) & 0xC0) != 0x80) return 0xFFFD;
    c = c << 6 | (byte(i + k) & 0x3F);
  }
  // The least value that needs so many continuation bytes; without it E0 80 80 would read as 0.
  static constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
  if (c < smallest[more] || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return 0xFFFD;
  i += more;
  return c;
}

void AppendCharacter(std::string& out, char32_t c) {
  if (c < 0x80) {
    out += static_cast<char>(c);
  } else if (c < 0x800) {
    out += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
  } else if (c < 0x10000) {
    out += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
            static_cast<char>(0x80 | (c & 0x3F))};
  } else {
    out += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
            static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
  }
}

int TextLength(std::string_view text) {
  int length = 0;
  for (std::size_t i = 0; i < text.size();) length += NextCharacter(text, i) > 0xFFFF ? 2 : 1;
  return length;
}

// In a text of "a", a face (four bytes, two units) and "b", position 2 lies inside the face and
// gives byte 1, position 3 gives byte 5.
std::size_t ByteOf(std::string_view text, int position) {
  std::size_t i = 0;
  while (i < text.size() && position > 0) {
    std::size_t next = i;
    position -= NextCharacter(text, next) > 0xFFFF ? 2 : 1;
    if (position < 0) break;  // in the middle of a character: stop at its start
    i = next;
  }
  return i;
}
int PositionOf(std::string_view text, std::size_t byte) { return TextLength(text.substr(0, byte)); }

std::string TextPart(std::string_view text, int start, int length) {
  // The length counts from the start actually found, which lies earlier when `start` is inside a
  // character.
  text.remove_prefix(ByteOf(text, start));
  return std::string(length < 0 ? text : text.substr(0, ByteOf(text, length)));
}

int IndexOf(std::string_view text, std::string_view part, int start) {
  auto found = text.find(part, ByteOf(text, start));
  return found == text.npos ? -1 : PositionOf(text, found);
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string out;
  for (std::size_t i = 0; i < text.size();) {
    char32_t c = NextCharacter(text, i);
    if (c > 0xFFFF) {
      // The same as 0xD800 + ((c - 0x10000) >> 10): U+1F600 gives D83D, and then DE00.
      out += static_cast<char16_t>(0xD7C0 + (c >> 10));
      out += static_cast<char16_t>(0xDC00 + (c & 0x3FF));
    } else {
      out += static_cast<char16_t>(c);
    }
  }
  return out;
}
std::string ToUtf8(std::u16string_view text) {
  std::string out;
  for (std::size_t i = 0; i < text.size(); ++i) {
    char32_t c = text[i];
    if (c >= 0xD800 && c < 0xDC00 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00) {
      c = 0x10000 + ((c & 0x3FF) << 10) + (text[++i] & 0x3FF);
    } else if (c >= 0xD800 && c < 0xE000) {
      c = 0xFFFD;
    }
    AppendCharacter(out, c);
  }
  return out;
}
bool ValidUtf8(std::string_view text) {
  for (std::size_t i = 0; i < text.size();) {
    std::size_t start = i;
    // U+FFFD may also stand in the text itself; its own three bytes tell that case from damage.
    if (NextCharacter(text, i) == 0xFFFD && text.substr(start, 3) != "\xEF\xBF\xBD") return false;
  }
  return true;
}

std::vector<std::string> Split(std::string_view text, std::string_view separators, EmptyParts empty) {
  std::vector<std::string> parts;
  for (std::size_t start = 0;;) {
    auto end = text.find_first_of(separators, start);
    auto part = text.substr(start, end - start);
    if (empty == EmptyParts::Keep || !part.empty()) parts.emplace_back(part);
    if (end == text.npos) return parts;
    start = end + 1;
  }
}
std::vector<int> SplitInts(std::string_view cell, std::string_view separators) {
  std::vector<int> numbers;
  // Split() makes one empty part of an empty cell, which would give a list with one number.
  if (!cell.empty())
    for (auto& part : Split(cell, separators)) numbers.push_back(ToInt(part));
  return numbers;
}
std::string Join(const std::vector<std::string>& parts, std::string_view between) {
  std::string all;
  for (std::size_t i = 0; i < parts.size(); ++i) {
    if (i) all += between;
    all += parts[i];
  }
  return all;
}

std::string_view Trim(std::string_view text, std::string_view characters) {
  auto start = text.find_first_not_of(characters);
  if (start == text.npos) return {};
  return text.substr(start, text.find_last_not_of(characters) - start + 1);
}
std::string Replace(std::string_view text, std::string_view part, std::string_view with) {
  // An empty part would be found at every start, and the loop would not move on.
  if (part.empty()) return std::string(text);
  std::string out;
  for (std::size_t start = 0;;) {
    auto end = text.find(part, start);
    out += text.substr(start, end - start);
    if (end == text.npos) return out;
    out += with;
    // Goes on after the match, so what was put in is not searched again: "aaa" with "aa" replaced
    // by "a" gives "aa".
    start = end + part.size();
  }
}
std::string ToLower(std::string_view text) {
  std::string out(text);
  for (char& c : out)
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
  return out;
}
std::string ToUpper(std::string_view text) {
  std::string out(text);
  for (char& c : out)
    if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 32);
  return out;
}

}  // namespace base

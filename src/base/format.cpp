/*
 * Fills numbered placeholders in a pattern. FormatList copies the text up to each brace, reads the
 * index and the optional style after the colon, and lets Write choose the text by the argument's
 * type; numbers with a style go on to Number. What can't be read as a placeholder is kept as text.
 */
#include "base/format.h"

#include "base/number.h"
#include "base/text.h"

namespace base {
namespace {
std::string Number(double value, std::string_view style) {
  // The style must not be empty, which Write checks first; -1 marks missing digits, so "f" alone
  // gives 2 decimals.
  int digits = ToInt(style.substr(1), -1);
  switch (style[0] | 0x20) {
    case 'f': return FixedText(value, digits < 0 ? 2 : std::min(digits, 15));
    case 'g': return SignificantText(value, digits < 1 ? 15 : std::min(digits, 17));
    case 'd': {
      std::string s = ToText(Saturate<std::int64_t>(std::abs(value)));
      // D3 turns -7 into -007: the zeros fill up the digits, and the sign doesn't count.
      return (value < 0 ? "-" : "") + std::string(std::max(0, std::min(digits, 99) - static_cast<int>(s.size())), '0') +
             s;
    }
    default: return ToText(value);
  }
}
std::string Write(const FormatArgument& argument, std::string_view style) {
  return std::visit(
      [&](auto v) -> std::string {
        using T = decltype(v);
        if constexpr (std::is_same_v<T, std::string_view>) return std::string(v);
        else if constexpr (std::is_same_v<T, DateTime> || std::is_same_v<T, TimeSpan>)
          return style.empty() ? v.ToString() : v.ToString(style);
        else return style.empty() ? ToText(v) : Number(static_cast<double>(v), style);
      },
      argument.value);
}
}  // namespace

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
  std::string out;
  while (!pattern.empty()) {
    auto brace = pattern.find_first_of("{}");
    out += pattern.substr(0, brace);
    if (brace == pattern.npos) break;
    pattern.remove_prefix(brace);
    if (pattern.size() > 1 && pattern[1] == pattern[0]) {  // "{{" and "}}"
      out += pattern[0];
      pattern.remove_prefix(2);
      continue;
    }
    auto end = pattern.find('}');
    // "{1:f2}" gives "1:f2"; a lone "}" gives an empty text, which is no index, so the brace is
    // kept.
    auto inside = end == pattern.npos || end == 0 ? std::string_view() : pattern.substr(1, end - 1);
    auto colon = inside.find(':');
    std::int32_t index = -1;
    if (!TryParse(inside.substr(0, colon), index) || index < 0 || index >= static_cast<int>(arguments.size())) {
      out += pattern[0];
      pattern.remove_prefix(1);
      continue;
    }
    out += Write(arguments.begin()[index], colon == inside.npos ? std::string_view() : inside.substr(colon + 1));
    pattern.remove_prefix(end + 1);
  }
  return out;
}

}  // namespace base

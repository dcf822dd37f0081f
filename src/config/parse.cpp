/*
 * Cuts the text of a cell into pieces at a separator and, for lists of pairs, cuts each piece
 * again and reads its first two parts as numbers.
 */
#include "config/parse.h"

#include "base/log.h"
#include "base/number.h"

int Parse::ToInt(std::string_view value) { return base::ToInt(value); }

List<std::pair<int, int>> Parse::ParseInt_Int(std::string_view value) {
  List<std::pair<int, int>> pairs;
  for (const std::string& piece : StringSplit::GetArray("|", value)) {
    const auto parts = StringSplit::GetArray(":", piece);
    // ":5" has a single part, as empty ones are dropped; "1:2:3" gives (1, 2).
    if (parts.size() >= 2) pairs.emplace_back(ToInt(parts[0]), ToInt(parts[1]));
    else LogOnce(LogLevel::Warning, "\"" + piece + "\" is no pair of numbers; left out");
  }
  return pairs;
}

List<std::string> StringSplit::GetArray(std::string_view separator, std::string_view inputString) {
  List<std::string> pieces;
  while (!inputString.empty()) {
    // An empty separator would be found at 0 forever, so the whole text is then one piece.
    const std::size_t end = separator.empty() ? inputString.npos : inputString.find(separator);
    if (end != 0) pieces.emplace_back(inputString.substr(0, end));
    if (end == inputString.npos) break;
    inputString.remove_prefix(end + separator.size());
  }
  return pieces;
}

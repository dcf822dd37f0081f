/*
 * Reads the texts in cells as numbers, lists and amounts. Missing columns become empty texts, and
 * texts without a number become 0, so callers needn't test for either before they read on.
 */
#include "tables.h"

#include <charconv>
#include <cstdint>
#include <cstdlib>
#include <sstream>

namespace tables {

const std::string& CellOf(const Cells& row, const std::string& column) {
  static const std::string none;
  const auto cell = row.find(column);
  return cell == row.end() ? none : cell->second;
}

double NumberIn(const std::string& text) { return std::strtod(text.c_str(), nullptr); }

bool IsInteger(const std::string& text) {
  // The whole text has to be a number that fits into 32 bits: "12a", "+5" and an empty text don't
  // count.
  int32_t number = 0;
  const char* end = text.data() + text.size();
  const auto result = std::from_chars(text.data(), end, number);
  return result.ec == std::errc() && result.ptr == end;
}

std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> parts;
  std::istringstream in(text);
  for (std::string part; std::getline(in, part, separator);) parts.push_back(part);
  // getline leaves out an empty part at the end. With this line "a|" gives two parts and an empty
  // text gives one, so the result is never empty, and callers may take its first or last part
  // unasked.
  if (text.empty() || text.back() == separator) parts.push_back("");
  return parts;
}

std::string Where(const std::string& table, const Cells& row) {
  std::string name = CellOf(row, "name");
  for (const char* shown : {"ItemName", "PetName"})
    if (row.contains(shown)) name = CellOf(row, shown);
  return table + " row " + CellOf(row, "id") + " " + name + ": ";
}

static std::vector<std::string> ForEachJob(const std::string& thing) {
  const size_t job = thing.find("JOB");
  if (job == thing.npos) return {thing};
  // "7JOB2" becomes 7012, 7022 and so on up to 7062.
  std::vector<std::string> all;
  for (char line = '1'; line <= '6'; ++line) all.push_back(std::string(thing).replace(job, 3, {'0', line}));
  return all;
}

std::vector<Amount> AmountsIn(const std::string& cell) {
  std::vector<Amount> amounts;
  for (const std::string& entry : Split(cell, '|')) {
    const auto fields = Split(entry, ':');
    const auto number = [&](size_t field) { return field < fields.size() ? NumberIn(fields[field]) : 0; };
    // Five fields are a roll, counted by its average, with the chance in ten-thousandths:
    // "5001:1:2:4:5000" gives (2 + 4) / 2 * 5000 / 10000 = 1.5.
    const bool rolled = fields.size() == 5;
    const double count = rolled ? (number(2) + number(3)) / 2 * number(4) / 10000 : number(1);
    if (fields[0].empty() || fields[0] == "0") continue;
    for (const std::string& thing : ForEachJob(fields[0])) amounts.push_back({thing, count});
  }
  return amounts;
}

}  // namespace tables

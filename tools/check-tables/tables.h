// The tables of content/XML as they stand in their files: every cell is a text.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace tables {

using Cells = std::map<std::string, std::string>;  // a row, by its columns
struct Table {
  std::vector<Cells> rows;
  std::set<std::string> ids, names;
};
using Tables = std::map<std::string, Table>;

const std::string& CellOf(const Cells& row, const std::string& column);  // empty without one
double NumberIn(const std::string& text);                                // 0 without one
bool IsInteger(const std::string& text);
std::vector<std::string> Split(const std::string& text, char separator);

// "Card row 71020 洗练石: ", for the beginning of a sentence.
std::string Where(const std::string& table, const Cells& row);

// So many of a thing: of an item, a currency or a pet, by its id.
struct Amount {
  std::string thing;
  double count;  // 0: the table doesn't say
};
// Of "id", "id:count" or "id:kind:least:most:chance", joined by |. An id with JOB in it is an item for each job.
std::vector<Amount> AmountsIn(const std::string& cell);

}  // namespace tables

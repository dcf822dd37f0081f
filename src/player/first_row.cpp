/*
 * Finds rows through a map from number to row, built at the first request for a table and column
 * and reused afterwards; emplace keeps the earliest of duplicate numbers.
 */
#include "player/first_row.h"

#include "config/data_list_manager.h"

Row FirstRow(std::string_view table, std::string_view column, int number) {
  static std::map<std::pair<const DataList*, std::string>, std::unordered_map<int, Row>> indexes;
  auto rows = DataListManager::inst.GetDataList(table);
  if (!rows) return {};
  auto [place, isNew] = indexes.try_emplace({rows.Get(), std::string(column)});
  if (isNew)
    for (Row row : *rows) place->second.emplace(row.GetInt(column), row);
  auto found = place->second.find(number);
  return found == place->second.end() ? Row() : found->second;
}

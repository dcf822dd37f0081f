#pragma once
#include "config/data_list.h"

// Reads the number of numbered columns in use from a cell ("EffCount" for "Eff1", "Eff2", …); at most as many as the
// table has columns.
inline int CountOfNumbered(const Row& row, std::string_view countColumn) {
  int columns = 0;
  if (row) row.Foreach([&](std::string_view, std::string_view) { ++columns; });
  return std::clamp(row.GetInt(countColumn), 0, columns);
}

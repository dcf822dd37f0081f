#pragma once
#include "config/data_list.h"

// A cell that tells how many numbered columns are in use ("EffCount" for "Eff1", "Eff2", …). There can't be more of
// them than the table has columns, whatever it says.
inline int CountOfNumbered(const Row& row, std::string_view countColumn) {
  int columns = 0;
  if (row) row.Foreach([&](std::string_view, std::string_view) { ++columns; });
  return std::clamp(row.GetInt(countColumn), 0, columns);
}

#pragma once
#include <string_view>

#include "config/data_list.h"

// The first row of a table with that number in a column; the table is searched once for all numbers.
Row FirstRow(std::string_view table, std::string_view column, int number);

#pragma once
#include <string_view>
#include <utility>

#include "base/list.h"
#include "base/ordered_map.h"
#include "config/data_list.h"

namespace local_server {

// Amounts by attribute id (NatureType).
using NatureList = List<std::pair<int, int>>;
using NatureMap = OrderedMap<int, int>;

// "1:120|2:35" → (1, 120), (2, 35). Throws for a piece that is no such pair.
NatureList GetNatureList(std::string_view text);

// The seven stats that the row of an item gives, without those that are missing or not above 0.
NatureList BaseNaturesOf(Row row);

}  // namespace local_server

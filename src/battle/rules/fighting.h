#pragma once
#include <utility>

#include "base/list.h"

// Combat power as the screens show it, from (attribute id, value) pairs. Skills don't count yet.
namespace Fighting {

int SCP_PROPERTY_POWER(const base::List<std::pair<int, int>>& propertys);
int SCP_PET_POWER(const base::List<std::pair<int, int>>& propertys, const base::List<std::pair<int, int>>& skills);

}  // namespace Fighting

#pragma once
#include "base/list.h"

// Combat power as the screens show it. Each entry is an attribute id (or a skill id) and a value.
namespace Fighting {

int SCP_PROPERTY_POWER(const base::List<base::List<int>>& propertys);
int SCP_PET_POWER(const base::List<base::List<int>>& propertys, const base::List<base::List<int>>& skills);

}  // namespace Fighting

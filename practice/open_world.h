#pragma once
#include "practice/table.h"

namespace practice {

// Whether anybody may stroll through this zone at any time. The world map also leads to zones where players fight.
inline bool IsOpenWorld(const Row& zone) { return zone.Int("AreaID") > 0 && zone.Int("PVPType") <= 0; }

}  // namespace practice

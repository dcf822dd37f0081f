#pragma once
#include "config/world_types.h"

// The camps as messages and tables number them.
namespace CampId {
inline constexpr int Freedom = static_cast<int>(Util::CampType::Freedom),
                     Royal = static_cast<int>(Util::CampType::Royal);
inline bool IsCamp(int id) { return id == Freedom || id == Royal; }
}  // namespace CampId

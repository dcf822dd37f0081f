#pragma once
#include <string>

#include "config/walk_grid.h"

// What the map's own files share.
namespace MapManager {
void LoadGrid(const std::string& scene);  // without its file every cell is blocked
const WalkGrid& Grid();
WalkGrid OpenGrid(Vec2 from);  // without what is closed to who stands there: whoever is inside gets out
void TellOfClosedArea();
void FindMeshCollider();
}  // namespace MapManager

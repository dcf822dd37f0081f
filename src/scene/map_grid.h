#pragma once
#include <string>

#include "config/walk_grid.h"

// What the map's own files share.
namespace MapManager {
void LoadGrid(const std::string& scene);  // without its file every cell is blocked
const WalkGrid& Grid();
WalkGrid OpenGrid(Vec2 from);  // without closed areas, except those around `from`: one can leave them
void TellOfClosedArea();
void FindMeshCollider();
}  // namespace MapManager

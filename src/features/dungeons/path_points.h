#pragma once
#include "config/vec2.h"

// The way through a dungeon, for a player who fights by itself: from one group of monsters to the next.
namespace PLAYER {
void LoadDungeonPoints(int sceneId);
void SetDungeonInitPos(Util::Vec2 place);  // where the player began
const Util::Vec2* GetPathPoint();          // the next one, or null
}  // namespace PLAYER

#pragma once

namespace PLAYER {
// Which basic skills this level opens. Type 1 also shows the player those that are new.
void UpdateBasicSkillLockStatus(int actorLevel, int type);
}  // namespace PLAYER

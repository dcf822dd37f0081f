#pragma once

namespace PLAYER {
namespace SkillsOpen {
enum : int { Silently, ByLevelUp, ByJobChange };
}
// Which basic skills this level opens. Unless they open silently, the player is shown those that are new.
void UpdateBasicSkillLockStatus(int actorLevel, int type);
}  // namespace PLAYER

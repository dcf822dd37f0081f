#pragma once

// The player's character fights by itself.
namespace PLAYER {
extern bool auto_hunt, auto_hunt_mode;
void DisableAutoHuntMode();
void ResetAuto(bool enableCommit);  // also off on the HUD
void StopAutoHunt();                // both, when it is on
}  // namespace PLAYER

#pragma once

// The player's character fights by itself.
namespace PLAYER {
extern bool auto_hunt, auto_hunt_mode;
void DisableAutoHuntMode();
void ResetAuto(bool enableCommit);  // also off on the HUD
void PauseAutoHunt();               // that, when the HUD shows it on; the mode stays
void StopAutoHunt();                // and the mode ends
void SwitchOffAutoHuntOnHud();      // as its button does; there may be no HUD
}  // namespace PLAYER

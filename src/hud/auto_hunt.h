#pragma once

// The player's character fights by itself.
namespace PLAYER {
extern bool auto_hunt, auto_hunt_mode;
void DisableAutoHuntMode();
void ResetAuto(bool enableCommit);  // switches it off, on the HUD, too
void PauseAutoHunt();               // the same, if the HUD shows it as on; the mode stays
void StopAutoHunt();                // the same, and ends the mode
void SwitchOffAutoHuntOnHud();      // as its button does; there may be no HUD
}  // namespace PLAYER

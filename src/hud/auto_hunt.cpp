/*
 * Stops automatic fighting in steps: ResetAuto clears the running flag and tells the quests and
 * the HUD, while DisableAutoHuntMode ends the mode and its timer.
 */
#include "hud/auto_hunt.h"

#include "app/popups.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "ui/ui.h"

namespace PLAYER {

bool auto_hunt = false, auto_hunt_mode = false;

void ResetAuto(bool enableCommit) {
  auto_hunt = false;
  LetQuestsLead(enableCommit);
  if (auto hud = UI::Hud(); hud && hud->IsVisible()) hud->SetAutoHuntWork(false);
}
void DisableAutoHuntMode() {
  auto_hunt_mode = false;
  GameManager::StopAutoHuntTimer();
}
void PauseAutoHunt() {
  if (auto hud = UI::Hud(); hud && hud->IsAutoHunt()) ResetAuto(false);
}
void StopAutoHunt() {
  // Ended first and in any case, since the pause below does nothing unless the HUD shows it as on.
  DisableAutoHuntMode();
  PauseAutoHunt();
}
void SwitchOffAutoHuntOnHud() {
  if (auto hud = UI::Hud()) hud->SetAutoHuntWork(false);
}

}  // namespace PLAYER

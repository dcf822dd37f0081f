// The server's messages about changes of job.
#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/character_manager.h"
#include "config/rows.h"
#include "engine/draw/camera.h"
#include "features/character/panel_character_info.h"
#include "features/jobs/job_changing.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "login/session.h"
#include "net/messages/character.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"
#include "ui/message_box.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::GAME_RES {
namespace {
// Turns the player towards the camera, by its x and z alone so that its height plays no part, then
// refreshes what the HUD shows of the job. Without a HUD only the turn and the closing of the
// character panel happen.
void ShowOwnNewJob(Actor& player) {
  if (VekGameCamera::Exists() && VekGameCamera::inst().mainCamera) {
    Vector3 camera = VekGameCamera::inst().mainCamera->object->Position();
    player.SetForward(player.Pos(), {camera.x, camera.z});
  }
  if (UI::IsPanelVisible<Panel_CharacterInfo>())  // it still offers the way to this job
    UI::GetPanel<Panel_CharacterInfo>()->SetPanelClose();
  auto hud = UI::Hud();
  if (!hud) return;
  hud->Function_RedDot();
  hud->Invalidate_Quest();
  hud->InitPlyaer_HudIcon(player.Info->hudIcon, false);
  hud->action->UpdateMenuItems(true);
}
}  // namespace

void OnJobChangeRes(const PKS_CC_CHANGEJOB& m) {
  // Comes first, so that the wait ends on a refusal as well.
  UI::ReleaseWait();
  if (m.result == PKS_CC_CHANGEJOB::ResultType::Success) JobChangingManager::OnJobChange(m);
  else UI::MessageBox("JOBCHANGING_FAILED");
}

void OnCharacterJobChange(const PKS_ZC_CHARACTER_CHANGEJOB& m) {
  // Goes before the lookup, because the new jobID is read from the actor's Info below.
  CharacterManager::UpdatePC(*m.info);
  BindNature(*m.nature);
  if (auto actor = CharacterManager::GetActor(m.info->id); actor && actor->IsMyActor()) {
    PLAYER::actorData = JobRow(std::string_view(actor->Info->jobID));  // the old one, when no table has the new one
    ShowOwnNewJob(*actor);
  }
  // Outside the check above: it plays for whichever character the message is about.
  SOUND::PlaySound("Sound/system/job_up");
}

// Other than above, the character and its nature both come out of one info, and there is neither
// sound nor show.
void OnPCJobChange(const PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST& m) {
  CharacterManager::UpdatePC(GetCharInfo(*m.info));
  BindNature(GetCharNature(*m.info));
}

}  // namespace NET::GAME_RES

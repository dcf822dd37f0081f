/*
 * Counts two seconds down after a boss fight, then puts sounds, panels and camera back and sends
 * the request to leave the dungeon. Opening the panel starts this by itself.
 */
#include "features/teams/panel_world_boss_over.h"

#include "actors/actor.h"
#include "base/format.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/run_rewards.h"
#include "hud/auto_hunt.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"
#include "ui/count_seconds.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

COMPONENT(Panel_WorldBossOver)

void Panel_WorldBossOver::OnAwake() { UI::AddPanel(this); }

void Panel_WorldBossOver::OnOpen() {
  PLAYER::StopAutoHunt();
  Start(UI::CountSeconds(2, Bind(this, &Panel_WorldBossOver::ShowSeconds),
                         Bind(this, &Panel_WorldBossOver::OnExitClick)));
}

void Panel_WorldBossOver::ShowSeconds(int left) {
  // D2 pads to two digits, so 2 shows as "02".
  object->GetBelow<Label>()->SetText(Format("[FF4A4A]{0:D2}[-][FFD53B]秒之后自动离开[-]", left));
}

void Panel_WorldBossOver::OnExitClick() {
  auto player = PLAYER::CurrentActor();
  // The actor may be gone by the time the countdown ends. The target and the camera's focus depend
  // on it; leaving does not.
  if (player) player->SetTarget(nullptr);
  SOUND::PauseAllSound();
  MapManager::RecoverMeshCollider();
  UI::RecoverAll(true);
  if (player) VekGameCamera::inst().Init(player->object, VekGameCamera::CameraMode::Default);
  VekGameCamera::inst().MoveMainCamera(false);
  PLAYER::SendDungeonLeave();
  PLAYER::StopAutoHunt();
}

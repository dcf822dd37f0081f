// Messages that the zone server may send at any time: the hour, the player's photo and power, the room in its bag.
#include "app/daily_resets.h"
#include "app/event_manager.h"
#include "app/refresh_timer.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/mounts/mount_activity.h"
#include "features/teams/team_boss.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/character.h"
#include "net/messages/items.h"
#include "net/messages/world.h"
#include "player/actor_info.h"
#include "player/bag.h"
#include "player/player.h"
#include "player/power.h"

namespace NET::GAME_RES {

// Takes over the server's time and starts whatever hangs on it anew. The refresh timer is
// synchronised first, before the team boss timer and the managers are started.
static void SynchroniseTime(const PKS_ZC_SEND& m) {
  // The first argument is optional; without it an empty text is passed on.
  RefreshTimer::Sync(m.argsString.empty() ? "" : m.argsString[0], m.now);
  GameManager::StartTeamBossFreshTimer(m.now);
  CampBattleManager::Init();
  HonorBattleManager::Init();
  LuckDraw::Inst().Init();
  MountActivityManager::Init();
}
void OnSend(const PKS_ZC_SEND& m) {
  constexpr int kTime = 1001, kNewDayOfThePetTree = 19;
  if (m.commandID == kTime) SynchroniseTime(m);
  if (m.commandID == kNewDayOfThePetTree) DailyReset::TreeHarvest();
  // This check follows every command, also those not handled above, and after their effects. It
  // needs both the hud and an actor, and either may be absent when a message arrives.
  auto hud = UI::Hud();
  if (hud && PLAYER::CurrentActor()) hud->action->CheckCharEvent();
}

void OnUploadFaceUrl(const PKS_ZC_UPLOAD_FACE_URL&) { EventManager::Dispatch("OnDownAlbum"); }
void OnUnUseFaceUrl(const PKS_ZC_UNUSE_FACE_URL& m) {
  // Both copies of the address are replaced before the event goes out, so that its listeners find
  // the new one in either place.
  PLAYER::faceUrl = m.faceUrl;
  PLAYER::CurrentActorInfo()->faceUrl = m.faceUrl;
  EventManager::Dispatch("OnDefaultIcon");
}
void OnUpdateBattlePower(const PKS_ZC_POWER& m) { PLAYER::UpdateBattlePower(m); }
void OnPackAdd(const PKS_ZC_ADD_INVENTORY_COUNT& m) { PLAYER::OnPackBuy(m); }
void OnShowTargetEquip(const PKS_ZC_PC_EQUIP_INFO&) {}

}  // namespace NET::GAME_RES

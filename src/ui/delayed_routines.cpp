// The deferred refreshes that belong to no single feature.
#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "app/sdk_util.h"
#include "config/cfg_save.h"
#include "features/skills/skill_locks.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"

namespace {
SDKUtil::GameInfo Character() {
  auto actor = PLAYER::CurrentActorInfo();
  return {.uid = actor->uid,
          .name = actor->name,
          .level = actor->level,
          .serverId = PLAYER::GameServerID,
          .serverName = PLAYER::GameServerName,
          .createTime = RefreshTimer::GetUnixTimeStampSeconds(PLAYER::createPlayerTime),
          .levelChange = "-1",
          .vip = PLAYER::CurrentActor()->VipLevel()};
}
}  // namespace

void UI::UpdateSkillLock() { PLAYER::UpdateBasicSkillLockStatus(PLAYER::CurrentActorInfo()->level, 0); }
void UI::UpdateChatterList() { CFG_SAVE::LoadChatter(); }
void UI::NotifySDKName() {
  auto character = Character();
  SDKUtil::SubmitGameInfo("1", character);
  SDKUtil::AdTrackingOnLogin(character.uid, character.serverId, character.name, character.level);
}
void UI::NotifySDKCreate() { SDKUtil::SubmitGameInfo("2", Character()); }

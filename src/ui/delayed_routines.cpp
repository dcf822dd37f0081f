// The deferred refreshes: each runs once what it needs is there (delayed_refresh.cpp).
#include "actors/actor.h"
#include "app/cfg_save.h"
#include "app/sdk_util.h"
#include "features/chat/chat_channels.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "features/quests/stronger_manager.h"
#include "features/skills/skill_locks.h"
#include "features/teams/team_manager.h"
#include "features/welfare/welfare.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "hud/widget_leave_dungeon.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/ui.h"

namespace {

// Does nothing without a HUD, and the request is used up all the same. That matters for
// CheckDiscount and CheckStrongEquip, whose rows wait for the actor but not for the HUD. The
// parameter is a plain function pointer, so the lambdas given to it can't capture anything.
void OnHud(void (*work)(Panel_PlayerInfoSimple&)) {
  if (auto hud = UI::Hud()) work(*hud);
}

}  // namespace

namespace UI {

void ReflushQuest(const PKS_ZC_QUEST& msg) { QuestManager::UpdateQuest(msg); }
// Reads the level from the current actor's info, so it has to wait for the actor, as its row in
// the table does.
void UpdateSkillLock() {
  PLAYER::UpdateBasicSkillLockStatus(PLAYER::CurrentActorInfo()->level, PLAYER::SkillsOpen::Silently);
}
void UpdateChatterList() { CFG_SAVE::LoadChatter(); }

void NotifySignWelfare() { PLAYER::OnNotifySignWelfare(); }
void NotifyOfflineExp(int rewardCount, int totalMinutes, int countedMinutes) {
  PLAYER::OnOfflineExp(rewardCount, totalMinutes, countedMinutes);
}
// The character is fetched once, so both reports carry the same values.
void NotifySDKName() {
  auto character = SDKUtil::PlayersInfo();
  SDKUtil::SubmitGameInfo("1", character);
  SDKUtil::AdTrackingOnLogin(character.uid, character.serverId, character.name, character.level);
}
void NotifySDKCreate() { SDKUtil::SubmitGameInfo("2", SDKUtil::PlayersInfo()); }

void CheckPetDie() {
  OnHud([](auto& hud) { hud.Check_PetDie(); });
}
// In a dungeon the request ends here without effect; it isn't put back for later.
void CheckTeamInfo() {
  if (!PLAYER::IsInDungeonMode()) OnHud([](auto& hud) { hud.ShowTeamDungeon(TeamManager::IsPublished); });
}
// What it refreshes is the HUD's widget for leaving a dungeon.
void CheckFamily() {
  OnHud([](auto& hud) { hud.LeaveDungeon->Init(); });
}
void CheckVIP() {
  OnHud([](auto& hud) { hud.Invalidate_PlayerHud(); });
}
void CheckDiscount() {
  OnHud([](auto& hud) { hud.function->CheckDiscount(); });
}
// The three updates need the actor and run without a HUD too; the last step is skipped then.
void CheckStrongEquip() {
  StrongerManager::UpdateAllCondition(PLAYER::CurrentActorInfo()->level);
  StrongerManager::UpdateEquipInfo();
  StrongerManager::UpdatePetInfo();
  OnHud([](auto& hud) { hud.action->InitHonorBattle(); });
}

// The channel is queued instead of called, because its row also waits for the end of the login,
// which this one doesn't. Added during a pass, it is tried in the next frame at the earliest.
void UpdateCreateTeam(const PKS_ZC_CREATE_TEAM& param) {
  TeamManager::OnCreateTeam(param);
  Delay(DelayType::UPDATE_TEAM_CHANNEL);
}
void UpdateTeamChannel() { PLAYER::LogChatSystem(DEF_CHAT::Type::Team); }
void UpdateFamilyChannel() { PLAYER::LogChatSystem(DEF_CHAT::Type::Family); }
void UpdateCampChannel() { PLAYER::LogChatSystem(DEF_CHAT::Type::Camp); }

}  // namespace UI

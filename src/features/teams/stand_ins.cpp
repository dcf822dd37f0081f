// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/teams/panel_team_guard_dungeon.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"

MISSING_VALUE Shared<TeamBossDungeon> PLAYER::curTBDInfo;
// Null until a team is assigned. The refusal handler in team_boss_dungeon.cpp tests it before use,
// and Team::IsFull merely compares addresses with it.
MISSING_VALUE Shared<Team> TeamManager::myTeam;
MISSING_VALUE bool TeamManager::IsPublished = false;
MISSING_VALUE bool TeamManager::UseTreasure = false;
MISSING(void, Panel_TeamGuardDungeon::Init(int))
STUB TeamBossDungeon::TeamBossDungeon(const Row&) { NOT_BUILT("TeamBossDungeon"); }
MISSING(void, TeamManager::AskJoinTeam(int, int, bool, int))
MISSING(void, TeamManager::InviteJoinTeam(int, const std::string&))
MISSING(void, TeamManager::TransferCaptain(int))
MISSING(void, TeamManager::KickMember(int))
MISSING(void, TeamManager::QuitTeam())
MISSING(void, TeamManager::FollowCaptain())
STUB Routine TeamManager::DoBoxTimer(int, bool) {
  // The co_return below makes this function a coroutine; without it, it would have to return a
  // Routine of its own making.
  NOT_BUILT("TeamManager::DoBoxTimer");
  co_return;
}
// The last argument is the answer that callers get. While InTeam answers false from here,
// WhyNotToTheBoss stops at its first check and no request to enter a boss's dungeon is sent.
MISSING(bool, TeamManager::IsCaptain(), false)
MISSING(int, TeamManager::TeamType(), 0)
MISSING(bool, TeamManager::IsContainsMember(int), false)
MISSING(void, TeamManager::SetTeamType(int))
MISSING(void, TeamManager::GetTeamTypeList(int))
MISSING(void, TeamManager::OnCreateTeam(const PKS_ZC_CREATE_TEAM&))
MISSING(void, TeamBoss::ShowResult())
MISSING(bool, TeamManager::IsAlone(), false)
MISSING(void, TeamBoss::Prepare(int))
MISSING(void, TeamBoss::OnResult(const PKS_ZC_DUNGEON_REWARD&))
MISSING(void, TowerDungeon::OnResult(const PKS_ZC_DUNGEON_REWARD&))
MISSING(bool, TeamManager::InTeam(), false)

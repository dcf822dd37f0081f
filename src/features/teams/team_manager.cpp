/*
 * Keeps the player's own team and the list of published ones, and turns the player's wishes into
 * requests. Where an obstacle can be known here, a notice tells of it and nothing is sent; the
 * team itself changes when the server's messages call back into this class. All this state is
 * static, so Clear has to empty it when a character's session ends.
 */
#include "features/teams/team_manager.h"

#include <algorithm>
#include <optional>

#include "app/popups.h"
#include "app/steps.h"
#include "base/format.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/panel_team_normal_dungeon.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/actors.h"
#include "net/requests/teams.h"
#include "net/requests/world.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/notices.h"

Shared<Team> TeamManager::myTeam;
List<Shared<Team>> TeamManager::teamList;
int TeamManager::TeamType = 0, TeamManager::NewTeamType = 0, TeamManager::dungeonID = 0;
bool TeamManager::IsPublished = false, TeamManager::helpFlag = false;
Awaited TeamManager::isSingleTeam, TeamManager::joinWeddingFlag;
bool TeamManager::UseTreasure = false;
static std::optional<double> lastReqTime;  // of the last call for help

bool TeamManager::IsCaptain() { return myTeam && myTeam->captainUid == PLAYER::current_character_uid; }
Shared<TeamMember> TeamManager::GetMember(int uid) { return myTeam ? myTeam->Member(uid) : nullptr; }

void TeamManager::UpdateCaptain(int uid) {
  if (!myTeam) return;
  myTeam->captainUid = uid;
  // captainUid and the members' flags say the same thing and change together; a uid outside the
  // list leaves no member flagged.
  for (auto& member : myTeam->memberList) member->isCaptain = member->uid == uid;
}

void TeamManager::UpdateMember(const PKS_ZC_CHARACTER_INFO& player) {
  auto member = GetMember(player.uid);
  if (!member) return;
  member->name = player.name;
  member->job = player.jobID;
  member->level = player.level;
  member->faceUrl = player.faceUrl;
  UI::MadeHud()->Invalidate_Team();
}

// Finds the first member below minLevel, in list order; a level equal to it passes. With members
// of 40, 28 and 25 and a minimum of 30, name is that of the 28. Needs a team.
bool TeamManager::CheckMemberLevel(int minLevel, int /*maxLevel*/, std::string& name) {
  const auto& members = myTeam->memberList;
  const auto young = std::ranges::find_if(members, [&](auto& member) { return member->level < minLevel; });
  name = young == members.end() ? "" : (*young)->name;
  return young != members.end();
}

Shared<Team> TeamManager::FindTeam(int teamID) {
  for (auto& team : teamList)
    if (team->teamID == teamID) return team;
  return nullptr;
}

void TeamManager::SetTeamType(int teamType) {
  NewTeamType = teamType;
  // A type already held stays until the server confirms the change. With TeamType 5, choosing 7
  // leaves 5 and 7, so SameDungeon is false, and OnUnpublishTeam then publishes for 7.
  if (TeamType != 0) return;
  TeamType = teamType;
  if (myTeam) myTeam->teamType = teamType;
}

void TeamManager::OnEnterDungeon() {
  TeamType = NewTeamType = 0;
  if (myTeam) myTeam->teamType = 0;
  IsPublished = false;
}

void TeamManager::DelTeam() {
  myTeam = nullptr;
  IsPublished = false;
  // NewTeamType is kept, as the lobby still shows the dungeon chosen last.
  TeamType = 0;
  ClearApplyDic();
}

void TeamManager::Clear() {
  DelTeam();
  NewTeamType = dungeonID = 0;
  // Otherwise the next character would have to wait out this one's pause.
  lastReqTime.reset();
  teamList.clear();
  ForgetRequest();
  joinWeddingFlag.End();
  UseTreasure = false;
  if (auto hud = UI::Hud()) hud->Invalidate_Team();
  Panel_TeamNormalDungeon::Refresh();
}
void CharacterEnd::Teams() { TeamManager::Clear(); }

// --- requests

static bool TeamRefuses(bool reason, std::string_view messageKey) {
  // Hands the reason back, so that tests joined by || stop at the first that applies and show one
  // notice.
  if (reason) UI::FloatingMessage(messageKey);
  return reason;
}
static bool LeadsTeam() { return !TeamRefuses(!TeamManager::IsCaptain(), "TeamNotCaptain"); }

void TeamManager::GetTeamTypeList(int teamType) { NET::GAME_REQ::Request_TeamTypeList(teamType); }
void TeamManager::QuitTeam() { NET::GAME_REQ::Request_QuitTeam(); }

// Ten seconds more than that, so an acceptance at the last moment still finds the request
// remembered.
constexpr float kCaptainsPatience = 40;  // its box refuses after 30 seconds

void TeamManager::ForgetRequest() {
  isSingleTeam.End();
  helpFlag = false;
}

void TeamManager::CreateTeam(int teamType, int senceId) {
  isSingleTeam.Begin(kCaptainsPatience);
  helpFlag = false;
  NET::GAME_REQ::Request_CreateTeam(teamType != 0 ? teamType : senceId);
}

void TeamManager::InviteJoinTeam(int inviteUid, const std::string& targetName) {
  if (TeamRefuses(MapManager::CheckJoinTeam(), "TeamInvalidMap") ||
      TeamRefuses(InTeam() && !IsCaptain(), "TeamNotCaptain") || TeamRefuses(PLAYER::IsInDungeon, "TeamInDungeon"))
    return;
  NET::GAME_REQ::Request_InviteJoinTeam(inviteUid);
  UI::FloatingBox(Format(TEXT::MESSAGE("TeamInviteWait"), targetName), {.width = 500});
}

bool TeamManager::AskJoinTeam(int teamID, int memberUid, bool isHelp, int sceneID) {
  helpFlag = isHelp;
  if (TeamRefuses(MapManager::CheckJoinTeam(), "TeamInvalidMap") || TeamRefuses(InTeam(), "AlreadyInTeam") ||
      TeamRefuses(PLAYER::IsInDungeon, "TeamInDungeon"))
    return false;
  // Only a team from the list counts as asked for on a dungeon's screen; a request with team id 0
  // doesn't.
  if (teamID != 0) isSingleTeam.Begin(kCaptainsPatience);
  NET::GAME_REQ::Request_AskJoinTeam(teamID, memberUid, isHelp, sceneID);
  return true;
}

void TeamManager::KickMember(int kickUid) {
  if (LeadsTeam()) NET::GAME_REQ::Request_QuitTeamMember(kickUid);
}
void TeamManager::PublishTeam() {
  if (LeadsTeam()) NET::GAME_REQ::Request_PublishTeam(NewTeamType);
}
void TeamManager::UnpublishTeam() {
  if (LeadsTeam()) NET::GAME_REQ::Request_UnpublishTeam();
}
void TeamManager::TransferCaptain(int memberUid) {
  if (LeadsTeam()) NET::GAME_REQ::Request_TransferCaptain(memberUid);
}
void TeamManager::FollowCaptain() {
  if (!myTeam || TeamRefuses(PLAYER::IsInDungeon, "TeamInDungeon")) return;
  MapManager::BeginJourney();
  NET::GAME_REQ::Request_FollowCaptain(myTeam->captainUid);
}

void TeamManager::NeedHelp() {
  constexpr float Pause = 20;
  // Before the first call left is -1, and the request goes out. After a call at 100, a try at
  // 112.5 leaves 7.5 and shows 7; at exactly 120 it is 0 and still refused.
  if (const double left = lastReqTime ? *lastReqTime + Pause - Time::Now() : -1; left >= 0)
    return UI::FloatingBox(Format(TEXT::MESSAGE("TeamInviteTip"), static_cast<int>(left)));
  NET::GAME_REQ::Request_NeedTeamHelp(1);
  lastReqTime = Time::Now();
  GameManager::CheckTeamHelp();
  UI::FloatingMessage("TeamInviteSend");
}

#pragma once
#include <string>

#include "engine/core/routine.h"
#include "features/teams/team.h"
#include "net/awaited.h"

struct PKS_ZC_CHARACTER_INFO;
struct PKS_ZC_CREATE_TEAM;

// The player's team and the teams that look for company. The server decides everything: this asks, and mirrors its
// answers (team_messages.cpp). A team's type is the scene of the dungeon that it is formed for, 0 for none.
class TeamManager {
 public:
  // --- the player's team
  static base::Shared<Team> myTeam;  // or null
  static bool IsPublished;           // it is listed for a dungeon
  static bool InTeam() { return bool(myTeam); }
  static bool IsCaptain();
  static bool IsAlone() { return myTeam && myTeam->NoOtherMember(); }
  static bool IsContainsMember(int uid) { return myTeam && myTeam->IsContainsMember(uid); }
  static base::Shared<TeamMember> GetMember(int uid);  // or null
  static void UpdateCaptain(int uid);
  static void UpdateMember(const PKS_ZC_CHARACTER_INFO& player);  // if it is one
  static bool CheckMemberLevel(int minLevel, int maxLevel,
                               std::string& name);  // true: that one is below; none is too high

  // --- the dungeon that company is sought for
  static int TeamType;
  static int NewTeamType;                          // the one chosen last; the lobby shows it
  static int dungeonID;                            // of the lobby on show
  static base::List<base::Shared<Team>> teamList;  // published for it, the player's own first
  static bool SameDungeon() { return TeamType == NewTeamType; }
  static void SetTeamType(int teamType);
  static void GetTeamTypeList(int teamType);  // the answer opens the lobby
  static base::Shared<Team> FindTeam(int teamID);

  // --- what the next answer leads to
  static Awaited isSingleTeam;     // the team was requested on a dungeon's screen
  static bool helpFlag;            // … or to answer a call for help
  static void ForgetRequest();     // no team comes of these two
  static bool UseTreasure;         // a treasure key has opened the lobby
  static Awaited joinWeddingFlag;  // the player quits to enter the wedding

  // --- requests; a notice tells why one isn't sent
  static void CreateTeam(int teamType, int senceId);
  static void InviteJoinTeam(int inviteUid, const std::string& targetName);
  // A listed team, or a player's. False: it has told the player why it can't ask.
  static bool AskJoinTeam(int teamID, int memberUid, bool isHelp, int sceneID);
  static void QuitTeam();
  static void KickMember(int kickUid);
  static void PublishTeam();
  static void UnpublishTeam();
  static void TransferCaptain(int memberUid);
  static void FollowCaptain();
  static void NeedHelp();

  static void OnCreateTeam(const PKS_ZC_CREATE_TEAM& m);
  static void OnKickMember(int kickUid);
  static void OnEnterDungeon();  // inside, the team is no longer listed
  static void DelTeam();
  static void Clear();

  // --- questions that answer themselves (team_prompts.cpp): one who wants to join is refused, the lead is taken on
  static engine::Routine DoBoxTimer(int applyUid, bool isJoin);
  static void AutoRefuse(int applyUid);
  static void AutoAccept();
  static void ClearApplyDic();
};

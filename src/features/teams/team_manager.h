#pragma once
#include <string>

#include "base/list.h"
#include "base/ref.h"
#include "engine/core/routine.h"

struct PKS_ZC_CREATE_TEAM;
struct PKS_ZC_DUNGEON_REWARD;

struct TeamMember : base::Tracked {
  int uid = 0;
  std::string name, job, faceUrl;    // job: a row of "Job"
  int level = 0, hp = 0, maxHp = 0;  // 0: too far away to know
  bool isOnline = true, isCaptain = false;
};
struct Team : base::Tracked {
  int teamID = 0, captainUid = 0;
  base::List<base::Shared<TeamMember>> memberList;
};

class TeamManager {
 public:
  static base::Shared<Team> myTeam;  // or none
  static void AskJoinTeam(int teamID, int memberUid, bool isHelp, int sceneID);
  static void InviteJoinTeam(int inviteUid, const std::string& targetName);
  static void TransferCaptain(int uid);
  static void KickMember(int uid);
  static void QuitTeam();
  static void FollowCaptain();
  // Answers for the player when it takes too long: refuses who wants to join, or takes on the lead.
  static engine::Routine DoBoxTimer(int applyUid, bool isJoin);
  static bool InTeam();
  static bool IsCaptain();
  static bool IsPublished;  // the team is listed for a dungeon
  static void OnCreateTeam(const PKS_ZC_CREATE_TEAM& m);
  static bool UseTreasure;  // the team goes on to another treasure
  static bool IsContainsMember(int uid);
  static bool IsAlone();  // in a team, and nobody else is in it
  // What the player looks for company for: the scene of a dungeon.
  static void SetTeamType(int type);
  static int TeamType();
  static void GetTeamTypeList(int type);  // asks for the teams that look for it, too
};

// The result of the last fight against the boss for teams, when it hasn't been shown yet.
namespace TeamBoss {
void ShowResult();
void Prepare(int zoneID);  // PLAYER.curTBDInfo = a new one for this map
void OnResult(const PKS_ZC_DUNGEON_REWARD& result);  // keeps it, and shows that the fight is over
}  // namespace TeamBoss

namespace TowerDungeon {
void OnResult(const PKS_ZC_DUNGEON_REWARD& result);  // shows it, whether won or lost
}

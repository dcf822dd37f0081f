#pragma once

class TeamManager {
 public:
  static bool InTeam();
  static bool UseTreasure;  // the team goes on to another treasure
  static bool IsContainsMember(int uid);
  static bool IsAlone();  // in a team, and nobody else is in it
  // What the player looks for company for: the scene of a dungeon.
  static void SetTeamType(int type);
  static void GetTeamTypeList(int type);  // asks for the teams that look for it, too
};

// The result of the last fight against the boss for teams, when it hasn't been shown yet.
namespace TeamBoss {
void ShowResult();
void Prepare(int zoneID);  // PLAYER.curTBDInfo = a new one for this map
}

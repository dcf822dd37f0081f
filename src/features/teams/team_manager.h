#pragma once

class TeamManager {
 public:
  static bool InTeam();
  static bool IsContainsMember(int uid);
  static bool IsAlone();  // in a team, and nobody else is in it
};

// The result of the last fight against the boss for teams, when it hasn't been shown yet.
namespace TeamBoss {
void ShowResult();
}

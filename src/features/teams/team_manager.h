#pragma once

class TeamManager {
 public:
  static bool InTeam();
  static bool IsContainsMember(int uid);
};

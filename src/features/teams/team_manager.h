#pragma once

class TeamManager {
 public:
  static bool InTeam();
};

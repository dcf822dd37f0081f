#pragma once

class CampManager {
 public:
  static bool IsCampLeader;  // the player leads a camp
  static void OpenElection(int page);
  static void OpenCelebrity();
  static void OpenWorship();
};

class CampBattleManager {
 public:
  static bool IsFamous;  // the player is known from the camps' battle
};

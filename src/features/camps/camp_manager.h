#pragma once

class CampManager {
 public:
  static bool IsCampLeader;  // the player leads a camp
  static int GemId;          // that the player carries to build it
  static int CurCamp;        // the row of the player's camp in "Camp"
  static void OpenElection(int page);
  static void OpenCelebrity();
  static void OpenWorship();
};

class CampBattleManager {
 public:
  static bool IsBattleMap(int zoneID);  // −1: the present one
  static bool IsFamous;  // the player is known from the camps' battle
};

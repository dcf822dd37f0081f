#pragma once
#include <string>

class FamilyManager {
 public:
  static int RealTimeFamilyId;  // −1: none
  static int RealTimeLevel;
  static bool BlessOpenInQuest;  // a quest led to the page of blessings
};

class FamilyDungeonManager {
 public:
  static void AddDamage(int uid, const std::string& name, int damage);  // to the boss; for the board
  static void RequestLeaveDungeon();
  static int CurId;  // the stage that the player is in
  static bool IsFamilyLevelUnlock(int familyLevel, int& needed);
  static bool IsActorLevelUnlock(int& needed);
  static bool IsInFamilyDungeon();
  static bool LeaveFromRevive;  // the player gives up there: it is revived after the result
  static void RequesetFamilyDungeonInfo();  // and opens the screen
};

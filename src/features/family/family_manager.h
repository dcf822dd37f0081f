#pragma once
#include <string>

#include "base/callback.h"

struct FamilyInfo : base::Tracked {
  int ID = 0;
};

// The way to a member who has called for help.
class FamilyHelp {
 public:
  void SetInfo(int mapID, int channel, float x, float y);
  void GoToHelp();
};

class FamilyManager {
 public:
  static base::Shared<FamilyInfo> CurInfo;  // the player's family, once its details have come
  static FamilyHelp Help;
  static int RealTimeTitle;     // a rank of DEF_FAMILY
  static int RealTimeFamilyId;  // −1: none
  static int RealTimeLevel;
  static bool HasApplyEvent;                 // somebody wants to join
  static bool FunctionOpen();                // families are unlocked
  static void SendPracticeInfo();            // asks how far the player has practised
  static base::Signal<> OnRefreshMat;        // the player's items have changed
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
  static bool RedEvent();                   // a reward waits
  static void RequesetFamilyDungeonInfo();  // and opens the screen
};

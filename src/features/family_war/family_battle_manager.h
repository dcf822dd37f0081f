#pragma once
#include "features/family/family_info.h"

// The weekly war of the families.
class FamilyBattleManager {
 public:
  static inline base::List<base::Shared<FamilyInfo>> RankList;
  static inline base::Shared<FamilyInfo> RankOwnInfo;
  static void OpenFamilyBattleEntry();
  static bool isInFamilyWar();
  static bool IsAudience();        // … and only watches
  static void SetAudience(bool watches);
  static bool IsExceedPrepareTime();  // the player is in it, and it has begun
  static bool isScoreLoading;      // the player is taking a score point
  static void CollectItem(int id);
  static void CheckScoreRange();   // every frame of the war
  enum class State { SelectStart, SelectEnd, SemiPrepare, SemiEnter, SemiProcess, FinalPrepare, FinalEnter, FinalProcess };
  static State myState;
  static void Request_OBReward();  // for watching it
};

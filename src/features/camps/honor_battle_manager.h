#pragma once
#include "base/date_time.h"

// The camps' battle for honour: who has slain how many.
class HonorBattleManager {
 public:
  static void Init();  // once
  static bool InBattle();
  // From when on the next one is announced, when one may enter, and its start.
  static base::DateTime CleanTime, CanInTime, StartTime;
  static int OwnKill, OwnDead, FreedomKill, RoyalKill;
};

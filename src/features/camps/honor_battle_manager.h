#pragma once
#include "base/date_time.h"

// The camps' battle for honour: who has slain how many.
class HonorBattleManager {
 public:
  static void Init();  // once
  static bool InBattle();      // on this map
  static bool InBattleTime();  // anywhere
  static void InitTime();      // works out the next one's times
  // From when on the next one is announced, when one may enter, its start and its end.
  static base::DateTime CleanTime, CanInTime, StartTime, StopTime;
  static int OwnKill, OwnDead, FreedomKill, RoyalKill;
};

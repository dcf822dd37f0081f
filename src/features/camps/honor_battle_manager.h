#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "config/world_types.h"

// The camps' battle for honour: who has slain how many.
class HonorBattleManager {
 public:
  static void Init();  // once
  static bool InBattle();      // on this map
  static bool InBattleTime();  // anywhere
  static void InitTime();      // works out the next one's times
  // From when on the next one is announced, when one may enter, its start and its end.
  static base::DateTime CleanTime, CanInTime, StartTime, StopTime;
  // The three best players, from the first on; without a name while nobody has the place.
  struct RankInfo {
    std::string Name;
    int Rank = -1, Score = 0;
    Util::CampType Camp = Util::CampType::None;
  };
  static base::List<RankInfo> RankInfos;
  static int OwnKill, OwnDead, FreedomKill, RoyalKill;
};

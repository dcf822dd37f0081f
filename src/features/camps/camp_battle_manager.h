#pragma once
#include "base/date_time.h"
#include "base/ref.h"

class Actor;

class CampBattleManager {
 public:
  static void Init();  // once
  enum class State { Clean, NotifyHall, NotifyNormal, Start, End };
  static State CurState();
  static bool IsBattleMap(int zoneID);                   // −1: the present one
  static bool IsFamous;                                  // the player is known from the camps' battle
  static bool CanEnterWorldMap(base::Ptr<Actor> actor);  // at this hour
  static base::DateTime CurCleanTime, CurRefreshTime;    // from then on the next battle is announced; its start
};

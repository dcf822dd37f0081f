#pragma once

// The camps' battle for honour: who has slain how many.
class HonorBattleManager {
 public:
  static bool InBattle();
  static int OwnKill, OwnDead, FreedomKill, RoyalKill;
};

#pragma once
#include "base/callback.h"

// Leads the player's character to where it is wanted.
class BattleAssistManager {
 public:
  enum class State { None, Crystal, Flag };
  // Again and again, as soon as the last step is done.
  static void Start(State state, base::Callback<void()> nextStep);
  static void SetEnable(int zoneID);  // with every zone; it helps on the maps of the camps only
  static void SetCurState(State state);
  static void NormalSetState(State state);
  static void CheckShowCollect();      // both every frame
  static void UpdateAutoPathEffect();
  static bool AutoNPCInPVP2;  // on the map of the camps' battle it goes to their envoy
};

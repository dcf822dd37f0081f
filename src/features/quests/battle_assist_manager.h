#pragma once

// Leads the player's character to where it is wanted.
class BattleAssistManager {
 public:
  enum class State { None };
  static void SetCurState(State state);
  static void NormalSetState(State state);
  static void CheckShowCollect();      // both every frame
  static void UpdateAutoPathEffect();
};

#pragma once
#include "base/callback.h"
#include "base/ref.h"
#include "engine/core/object.h"

// On the battle maps of the camps: repeats what the player has chosen to gather until it takes over, and shows that it
// walks by itself. Everywhere: the button to gather what lies beside the player.
class BattleAssistManager {
 public:
  enum class State { None, Crystal, Flag };
  static State CurState;
  static bool Enable;  // on those maps alone

  // --- what is repeated
  static void Start(State state, base::Callback<void()> nextStep);  // nextStep comes after each news of a quest
  static bool Leads();  // from one thing to the next; no quest does meanwhile
  static void DoNext();
  static void SetCurState(State state);
  static void NormalSetState(State state);  // None: also the way to a treasure ends

  // --- wishes for the next arrival on one of these maps
  static bool AutoCrystalInPVP1, AutoFlagInPVP1, AutoNPCInPVP2;

  static void SetEnable(int zoneID);  // with every zone
  static void CheckShowCollect();     // both every frame
  static void UpdateAutoPathEffect();

 private:
  static void DisablePathEff();
  static base::Callback<void()> Continue;
  static base::Ref<engine::Object> AutoPathEffect;
};

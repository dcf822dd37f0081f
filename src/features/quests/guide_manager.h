#pragma once

// The tutorial guide.
class GuideManager {
 public:
  static bool Begin;        // the zone has finished loading
  static bool HoldsScreens();  // a step with a "Start" is shown: no other screen may open by itself
  static bool RaidsOver();  // whether its sweep step is done
  static void FinishRaids();  // … which the server hears of
};

#pragma once

// The tutorial guide.
class GuideManager {
 public:
  static bool Begin;        // the zone has finished loading
  static bool RaidsOver();  // whether its sweep step is done
};

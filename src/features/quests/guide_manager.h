#pragma once

// The tutorial guide.
class GuideManager {
 public:
  static bool RaidsOver();  // whether its sweep step is done
};

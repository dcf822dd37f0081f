#pragma once

// Hunting for cards: the player aims instead of walking.
class HunterManager {
 public:
  static bool IsHunter();
};

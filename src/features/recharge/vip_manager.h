#pragma once

class VIPManager {
 public:
  static int VIPLevel;                // of the player
  static bool VIPGiftObtainEvent();  // a reward of a level that is reached waits
};

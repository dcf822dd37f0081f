#pragma once

class VIPManager {
 public:
  static int VIPLevel;  // of the player
};

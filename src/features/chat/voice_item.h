#pragma once

class VoiceItem {
 public:
  static void StopCurrent();  // what the player has tapped to hear
};

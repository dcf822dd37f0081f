#pragma once

// The ranked arena.
class JJCManager {
 public:
  static bool isJJC;      // the player fights there
  static bool isPlaying;  // … or watches a fight of the past
};

namespace PLAYER {
extern bool isRankGoDown;  // somebody has challenged the player: there are new records to show
}

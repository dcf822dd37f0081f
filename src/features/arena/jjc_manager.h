#pragma once
#include <string>

#include "base/list.h"
#include "base/ref.h"

struct Actor_Info;

// The ranked arena.
class JJCManager {
 public:
  static bool isJJC;      // the player fights there
  static bool isPlaying;  // … or watches a fight of the past
  static void Reset();    // before a fight is asked for
  // Plays back a fight between two actors that the registry has been given.
  static void Init(bool isWin, base::List<int> idList, base::List<std::string> scriptList, bool needFirActor,
                   bool backToArena);
};

namespace NET::GAME_RES {
base::Shared<Actor_Info> ParseReplyCharacterInfo(const std::string& text, bool isLeft, bool& won);  // of such a fight
}

namespace PLAYER {
extern bool isRankGoDown;  // somebody has challenged the player: there are new records to show
}

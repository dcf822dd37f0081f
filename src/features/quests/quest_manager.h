#pragma once
#include "base/ref.h"

// A quest that the player follows.
class Quest : public base::Tracked {
 public:
  int ID = 0;
  bool Pressed = false;  // the player has begun to follow it: the character walks by itself
};

class QuestManager {
 public:
  static base::Shared<Quest> curMainQuest;  // or none
};

namespace PLAYER {
extern base::Shared<Quest> curQuestInfo;  // the one that is followed now
}

#pragma once
#include "base/ref.h"
#include "engine/math.h"
#include "engine/object.h"

// A quest that the player follows.
class Quest : public base::Tracked {
 public:
  int ID = 0;
  bool Pressed = false;  // the player has begun to follow it: the character walks by itself
};

class QuestManager {
 public:
  static base::Shared<Quest> curMainQuest;    // or none
  static base::Shared<Quest> campBuildQuest;  // or none
  static void RemoveCampBuildQuest();
  static engine::Vector3 treasurePos;  // where the treasure lies
};

namespace PLAYER {
extern base::Shared<Quest> curQuestInfo;          // the one that is followed now
extern base::Ref<engine::Object> SearchTreasure;  // shows that the player walks to a treasure; none otherwise
}

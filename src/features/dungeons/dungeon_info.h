#pragma once
#include "base/ref.h"

// One stage that the player can enter.
class DungeonInfo : public base::Tracked {
 public:
  int ID = 0;
};

namespace PLAYER {
base::Shared<DungeonInfo> GetDungeonInfo(int id);  // or none
extern bool IsInDungeon;
}  // namespace PLAYER

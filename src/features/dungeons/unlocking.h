#pragma once
#include "base/ref.h"

class DungeonInfo;

// The row of "Limit" that opens a kind of dungeons, and the message for those who are too early.
struct DungeonLimit {
  int type, row;
  const char* notOpen;
};
const DungeonLimit* LimitOf(int dungeonType);  // null for kinds that are not chosen from a list

namespace PLAYER {
bool CheckStamina(int need);
bool IsDungeonOpen();
bool IsEliteDungeonOpen();
void ShowLimitInfomation(const DungeonInfo& info);  // why it can't be entered
}  // namespace PLAYER

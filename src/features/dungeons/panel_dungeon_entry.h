#pragma once
#include "ui/panel.h"

// What waits in one dungeon, and the way in.
class Panel_DungeonEntry : public IPanel {
 public:
  int ID = 0;  // of the dungeon; shown once it is drawn anew
};

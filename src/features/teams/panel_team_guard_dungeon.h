#pragma once
#include "ui/panel.h"

// The dungeons that teams defend.
class Panel_TeamGuardDungeon : public IPanel {
 public:
  void Init(int mode);  // a kind of DEF_DUNGEON
};

#pragma once
#include "ui/view.h"

// The HUD's button out of a dungeon.
class Widget_LeaveDungeon : public View {
 public:
  void Init();                    // shown in dungeons
  void OnHookEnable(bool enable);  // the player may stay and fight on
};

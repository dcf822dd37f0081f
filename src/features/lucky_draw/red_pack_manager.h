#pragma once
#include "ui/panel.h"

// Red packets of the season.
class RedPackManager {
 public:
  static int SetRedPackWallType();  // −1: there is no wall now
  static bool CheckTime();
};
class Panel_RedPackWall : public IPanel {
 public:
  void Init();
};

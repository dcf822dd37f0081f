#pragma once
#include "ui/panel.h"

// How a fight between two players ended.
class Panel_ArenaResult : public IPanel {
 public:
  void Init(bool isWin, bool backToArena);
};

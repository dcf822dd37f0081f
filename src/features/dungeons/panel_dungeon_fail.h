#pragma once
#include "ui/panel.h"

class Panel_DungeonFail : public IPanel {
 public:
  void Init(int mode);
};

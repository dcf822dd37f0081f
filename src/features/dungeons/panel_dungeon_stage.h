#pragma once
#include "ui/panel.h"

// The map of dungeons for one.
class Panel_DungeonStage : public IPanel {
 public:
  void SwitchTab(bool isNormal);  // ordinary or elite ones
  void SwitchMap(int index);
};

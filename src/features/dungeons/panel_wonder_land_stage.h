#pragma once
#include "ui/panel.h"

// One map of the wonderland with its dungeons.
class Panel_WonderLandStage : public IPanel {
 public:
  int PageIndex = 0;      // of the map, from 0
  int SelectedIndex = 0;  // the id of a dungeon on it
};

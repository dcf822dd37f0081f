#pragma once
#include "ui/panel.h"

// The building of the player's camp: the task can be taken on there.
class Panel_CampBuild : public IPanel {
 public:
  Callback<void()> AcceptDone;
};

#pragma once
#include "ui/panel.h"

class Panel_Welfare : public IPanel {
 public:
  void ShowOnline();  // the rewards for being online
};

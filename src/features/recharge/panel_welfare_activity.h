#pragma once
#include <string>

#include "ui/panel.h"

// The packs that come with recharging; each mode has a screen of its own.
class Panel_WelfareActivity : public IPanel {
 public:
  std::string TargetName;  // the pack that it opens with: "GrowthFund", …
};
class Panel_WelfareActivityNew : public Panel_WelfareActivity {};

#pragma once
#include <string>

#include "ui/panel.h"

// How far the player has come with taking a flag.
class Panel_FlagGrab : public IPanel {
 public:
  std::string text;
};

#pragma once
#include <string>

#include "ui/panel.h"

// How far the player has come with gathering something.
class Panel_Collection : public IPanel {
 public:
  std::string text;
  float TotalTime = 0;  // seconds
};

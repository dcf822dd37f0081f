#pragma once
#include "ui/panel.h"

// The faint joystick that shows where to steer while joystick control is off.
class Panel_Joystick : public IPanel {
 public:
  bool Enable = false;  // fades towards half opacity; cleared, it fades out
};

#pragma once
#include "engine/component.h"

// Turns touches on the virtual joystick into steps.
class PlayerJoystick : public engine::Component {};

// Beside the joystick: lets it appear (1) and fade out (2), and then switches it off.
class JoystickFadeInOut : public engine::Component {
 public:
  int Mode = 0;
};

#pragma once
#include "engine/component.h"

// Beside the player's actor: turns touches on the world into orders.
class GestureInputOnPhone : public engine::Component {
 public:
  int UsefulTouchIndex = -1;  // the touch that steers the actor
};

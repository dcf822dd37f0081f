#pragma once
#include "engine/component.h"

// The rise or fall of the player's power, counting up or down to the new value.
class Widget_CalPower : public engine::Component {
 public:
  void OnInit(int before, int after);
  void QuickFadeOut();  // and then it is gone
};

#pragma once
#include "engine/core/component.h"

namespace engine {

// Base of components that move by themselves for a while. Step() runs in each frame's tween stage until it returns
// false; at rest a component costs nothing.
class Moving : public Component {
 protected:
  void Wake();  // steps from the next tween stage on
  void Enabled() override { Wake(); }
  virtual bool Step() = 0;  // false = rests

 private:
  friend struct MovingList;
  bool m_awake = false;
};

}  // namespace engine

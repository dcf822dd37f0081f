#pragma once
#include "engine/core/component.h"

namespace engine {

// Base of what moves by itself for a while. It gets a step in each frame's tween stage until Step() says that it rests;
// at rest it costs nothing.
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

#pragma once
#include "base/callback.h"
#include "engine/controls/events.h"
#include "engine/core/object.h"

// Turns its object, and the figure on it, while the player drags across it: a degree for each pixel. The touches are
// those of the object "<name>Area" beside it, which doesn't turn; <Stage turn="true"/> has both.
class CharModelRotate final : public Component {
 public:
  static inline Signal<> rotateEventMsg;  // every frame in which any figure is being turned
  Signal<> OnEnableAction;                // this one was shown, and looks at the player again

 private:
  void Created() override;
  void Enabled() override;
  void Frame() override;
  void Pressed(bool down) override;

  int m_finger = kNoTouch;  // the finger that turns it
  float modelRotY = 0;      // at the press
};

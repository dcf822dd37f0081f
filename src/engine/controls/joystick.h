#pragma once
#include "base/callback.h"
#include "engine/controls/events.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Widget;

// A joystick that appears under the finger, centred where a touch on the world began. If fingers are down when it is
// enabled, it follows the last one, from where that began, but raises no touchStart. All fields may be written.
class Joystick : public Component {
 public:
  bool drawn = true;
  Vector2 axis;           // each −1…1, up and right are positive
  Vector2 touchPosition;  // pixels from the bottom left
  float areaAlpha = 1, thumbAlpha = 1;
  float radius = 90;      // from the middle to the rim, in UI units
  int finger = kNoTouch;  // the touch to follow if it is down when this is enabled; else the last one
  base::Ref<Widget> area, thumb;

  base::Signal<Joystick&> touchStart, moveStart;
  base::Signal<Joystick&> move;  // every frame while held, also when still

  bool Held() const { return m_touch != kNoTouch; }

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  friend void StepJoysticks();
  void Step();
  void Take(const Touch& touch);
  void Show();
  Vector2 m_centre;  // pixels
  int m_touch = kNoTouch;
  bool m_moving = false;
};

}  // namespace engine

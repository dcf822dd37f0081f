#pragma once
#include "base/callback.h"
#include "engine/component.h"
#include "engine/math.h"

namespace engine {
class Widget;

// A stick under the finger: it appears where a touch on the world begins. All fields may be written.
class Joystick : public Component {
 public:
  bool drawn = true;
  Vector2 axis;           // both −1…1
  Vector2 touchPosition;  // pixels from the bottom left
  float areaAlpha = 1, thumbAlpha = 1;
  float radius = 90;      // of the area, in UI units
  base::Ref<Widget> area, thumb;

  base::Signal<Joystick&> touchStart, moveStart;
  base::Signal<Joystick&> move;  // every frame while held, also when still

  bool Held() const;
  void Step();  // each frame, with the input

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void LateFrame() override;

 private:
  void Release();
  Vector2 m_centre;
  int m_touch;
  bool m_moving = false;
};

}  // namespace engine

#pragma once
#include "ui/panel.h"

namespace engine {
class Widget;
}

// The faint joystick that shows where to steer while joystick control is off.
class Panel_Joystick final : public IPanel {
 public:
  void OnAwake() override;
  void OnUpdate() override;
  void OnClose() override;
  bool LiesAt(Vector2 pixel) const;  // also while a thumb hides it
  bool Enable = false;               // fades towards half opacity; cleared, it fades out
  Ref<Widget> Texture;
};

#pragma once
#include "engine/core/component.h"

// On the UI root: its height in UI units follows the shape of the screen.
class VekUIScale final : public Component {
 protected:
  void Created() override { Fit(); }
  void Frame() override { Fit(); }

 private:
  void Fit();
  float m_device_ratio = 0;
};

// On a full-screen background: covers screens that are wider than the design.
class UIBGScale final : public Component {
 public:
  bool IsIPhoneXFullScreen = false;  // also the areas beside a notch

 protected:
  void Started() override;
};

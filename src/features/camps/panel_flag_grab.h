#pragma once
#include <string>

#include "ui/panel.h"

namespace engine {
class Slider;
}

// How far the player has come with taking a flag.
class Panel_FlagGrab final : public IPanel {
 public:
  std::string text;

  void OnAwake() override;
  void OnOpen() override;
  void SetValue(float value);  // 0 to 1

 private:
  Routine Do();
  Ref<Slider> pBar;
  float TotalTime = 3;  // seconds
};

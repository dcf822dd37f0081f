#pragma once
#include <string>

#include "ui/panel.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

// How far the player has come with gathering something.
class Panel_Collection final : public IPanel {
 public:
  std::string text;
  float TotalTime = 3;  // seconds

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void SetValue(float value);  // 0…1

 private:
  Routine Fill();
  Ref<Slider> pBar;
  Ref<Label> label;
};

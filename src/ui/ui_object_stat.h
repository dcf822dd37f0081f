#pragma once
#include "ui/elements.h"

namespace engine {
class Label;
}

// A character's fighting values, on a plate that slides in and out.
class UIObject_Stat final : public Component {
 public:
  struct Values {
    int attackMax = 0, attackMin = 0, armor = 0, hp_max = 0, hp_gen = 0;
    int hitRate = 0, dodge = 0, criticalRate = 0, criticalRatio = 0;  // not shown
    int attack_speed = 0;
  };
  Vector3 hidePos{-400, 0, 0}, showPos;

  void UpdateKeyLabel();

  // --- nothing in the game calls these
  void UpdateValueLabel(const Values& values);
  void Show(const Values& values);
  void Hide();

 protected:
  void Created() override;

 private:
  UI::Elements<Label> labels;
  bool isShow = true;
};

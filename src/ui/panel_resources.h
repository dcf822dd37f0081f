#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// Gold and diamonds, right above the topmost of the shown windows that have `showsMoney`, and only while there is one.
class Panel_Resources final : public IPanel {
 public:
  static void FollowWindows();
  void OnAwake() override;
  void OnInvalidate() override;
  void OnAddGoldBtnClick();
  void OnAddDiamondBtnClick();

 private:
  UI::Elements<Label> labels;
};

// The same on the HUD, with stamina.
class Widget_Resources final : public View {
 public:
  // --- nothing in the game calls these
  void OnInvalidate();
  void OnAddGoldBtnClick();
  void OnAddPhysicalBtnClick();
  void OnInit();

 private:
  UI::Elements<Label> labels;
};

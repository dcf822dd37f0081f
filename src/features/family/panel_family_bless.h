#pragma once
#include "ui/panel.h"

// The daily gifts of gold and diamonds to the family, and buying frozen contribution back.
class Panel_FamilyBless final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;

 private:
  void OnGlodBlessClick();
  void OnDiamondBlessClick();
  void OnUnlockClick();
};

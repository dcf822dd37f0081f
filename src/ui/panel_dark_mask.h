#pragma once
#include "ui/panel.h"

// The backdrop of skill and job details: a touch on it closes them.
class Panel_DarkMask final : public IPanel {
 public:
  void OnAwake() override;
  void AfterClose() override;
  void OnClickBG();
};

#pragma once
#include "ui/panel.h"

// Whether what is spoken in the shown channel plays by itself.
class Panel_ChatSetting final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void AutoToggle();
  void MaskClick() { SetVisible(false); }
  void ShowSwitch();
};

#pragma once
#include "ui/panel.h"

// The turning sign; made for each wait.
class Panel_Wait final : public IPanel {
 public:
  void OnAwake() override;
  void OnUpdate() override;
  void AfterClose() override;

 private:
  Ref<Object> m_icon;
};

// The screen's black curtain; lives for the whole run.
class Panel_Fade final : public IPanel {
 public:
  void OnAwake() override;
};

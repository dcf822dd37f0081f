#pragma once
#include "ui/panel.h"

// What the family's party has brought; the way out of it.
class Panel_FamilyPartyRes final : public IPanel {
 public:
  bool CloseUI = false;  // it leaves by itself after a while
  void OnAwake() override;
  void OnOpen() override;
  void AfterClose() override;
  void OnInvalidate() override;

 private:
  Routine SlideIn();
};

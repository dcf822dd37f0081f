#pragma once
#include "ui/view.h"

// The way out of the family's party.
class Widget_LeaveParty final : public View {
 protected:
  void Created() override;

 private:
  void OnClickLeave();
  void OnPVERewardClick();
};

#pragma once
#include "ui/view.h"

namespace engine {
class Label;
}

// How long the family's party goes on, and the experience that it has given. Counts while it is enabled.
class Widget_PartyTimer final : public View {
 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  Routine RefreshFamilyPartyEXP();
  int Grant();
  Ref<Label> timerLabel, expLabel;
  int curExp = 0;
};

#pragma once
#include "ui/panel.h"

// The bar that fills while the player holds the circle in the middle of the war's field.
class Panel_FamilyBattleScoreLoading final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Start(Do()); }

 private:
  Routine Do();
};

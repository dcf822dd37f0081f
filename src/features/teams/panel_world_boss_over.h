#pragma once
#include "ui/panel.h"

// The boss has fallen: two seconds, and the team is out of its dungeon.
class Panel_WorldBossOver final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void ShowSeconds(int left);
  void OnExitClick();
};

#pragma once
#include "ui/panel.h"

// The countdown before a fight.
class Panel_ArenaReadyGo final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

  Callback<void()> OnFinish;  // once, at its end
  void OnReadyOver();         // the second word follows

 private:
  Routine Ready();
  Routine Go();
  void OnGoOver();
  void Slam(std::string_view word);
};

#pragma once
#include "ui/panel.h"

// Asks whether to leave the game.
class Panel_Quit final : public IPanel {
 public:
  void OnAwake() override;
  void OnButton_Quit();
};

// Asks whether to go back to the choice of characters.
class Panel_QuitToBarrack final : public IPanel {
 public:
  void OnAwake() override;
  void OnButton_Quit();
};

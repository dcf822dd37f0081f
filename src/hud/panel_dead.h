#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// How the player wants to come back to life.
class Panel_Dead final : public IPanel {
 public:
  static void AskAgain();  // after a refused or lost request, if the player is still dead and no result leads on

  void OnAwake() override;
  void OnOpen() override;
  void OnButton_Recall();
  void OnButton_Revive();
  void InitReviveBtn() { ShowPrice(true); }
  void UpdateReviveBtn() { ShowPrice(false); }  // the waiting is over: it costs nothing now

 private:
  Routine DoTimer(int seconds);
  void ShowPrice(bool paid);
  bool IsPaid() const;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};

#pragma once
#include <string>

#include "ui/panel.h"

// The draw at the end of a ceremony: three cards, which are turned from the third prize to the first.
class Panel_WeddingReward final : public IPanel {
 public:
  void ShowCard(int prize, const std::string& number, int count);  // 0 is the first; how often the player has won it
  void UpdateMyNums();

  void OnAwake() override;
  void OnOpen() override;

 private:
  Routine Reveal(int prize, std::string number, int count);
  void OnCloseClick();
  bool canClose = false;
};

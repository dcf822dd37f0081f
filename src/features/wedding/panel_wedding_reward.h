#pragma once
#include <array>
#include <string>

#include "ui/panel.h"

// The draw at the end of a ceremony: three cards, which are turned from the third prize to the first.
class Panel_WeddingReward final : public IPanel {
 public:
  // With the number that wins, and how often the player has it. The cards lie in this order: second, first, third
  // prize.
  void ShowCard1(const std::string& num1, int cnt1) { ShowCard(1, num1, cnt1); }
  void ShowCard2(const std::string& num2, int cnt2) { ShowCard(2, num2, cnt2); }
  void ShowCard3(const std::string& num3, int cnt3) { ShowCard(3, num3, cnt3); }
  void UpdateMyNums();
  bool canClose = false;

  void OnAwake() override;
  void OnButtonClose() override { OnCloseClick(); }
  void OnOpen() override;

  // --- nothing in the game calls these
  void RotateCard1() { Start(RotateCard(1)); }
  void RotateCard2() { Start(RotateCard(2)); }
  void RotateCard3() { Start(RotateCard(3)); }

 private:
  struct Drawn {
    std::string number;
    int count = 0;
  };
  Ptr<Object> Card(int card) const;  // from 1
  void ShowCard(int card, const std::string& number, int count);
  Routine CardEff(int card);
  Routine RotateCard(int card);
  Routine Reveal(int card);
  void OnCloseClick();

  static constexpr float rotate_duration = 0.1f;
  std::array<Drawn, 3> m_drawn;
};

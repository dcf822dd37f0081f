#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// How a battle of the war has ended: scores, rewards and the best fighters. It leads out, at the latest by itself.
class Panel_FamilyBattleSettleAccounts final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void ShowRewards();
  void ShowRanking();
  void SwitchView(bool ranking);
  void OnRankClick() { SwitchView(!isRankClick); }
  void OnCloseClick();
  Routine CountDown();

  UI::Elements<Label> mLabels;
  bool isRankClick = false;
};

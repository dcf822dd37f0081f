#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// The end of a tower defence: waves, kills, rewards, and the team's ranks. It leaves the dungeon after a while.
class Panel_TowerResult final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void UpdateScoreReward();

 private:
  Routine TimerDown();
  void UpdateWin();
  void UpdateName();
  void UpdateFamilyReward();
  void UpdateRanks();
  void ShowRanks(bool shown);
  void OnRankClick() { ShowRanks(!isRankClick); }
  void OnLeaveClick();

  UI::Elements<Label> mLabels;
  bool isRankClick = false;
};

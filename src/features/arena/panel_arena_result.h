#pragma once
#include "base/list.h"
#include "ui/panel.h"

// How a fight between two players ended. A tap, or its time, leads out of the arena.
class Panel_ArenaResult final : public IPanel {
 public:
  void Init(bool isWin, bool backToArena);
  void SetReward(const List<int>& ids, const List<int>& counts);  // after Init; the arena's coins, then gold
  void OnAwake() override;
  void OnOpen() override;

  float DelayCloseTime = 8;

 private:
  Routine DelayClose();
  void OnBackBtnClick();
  Routine AwaitLeaving();
  void BackToTheWorld();

  bool m_isWin = false, mBackToArena = false, m_isLeaving = false;
};

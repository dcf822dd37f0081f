#pragma once
#include "ui/panel.h"

// What has gathered while the player was away: half of it is free, more is to be had for diamonds.
class Panel_OfflineExp final : public IPanel {
 public:
  int Piece = 0;                 // hours' worth of rewards
  int TotalMin = 0, CurMin = 0;  // away, and how many of them count

  void OnAwake() override;
  void OnOpen() override;

 private:
  void UpdateInfo();
  void UpdateFree(int exp, int gold, int fashion);
  void UpdateDiamond(int exp, int gold, int fashion, int camp);
  void UpdateTime(int minutes, bool total);
  void OnFreeClick();
  void OnDiamondClick();

  std::int64_t mNeedDiamond = 0;
};

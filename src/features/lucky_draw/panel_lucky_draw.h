#pragma once
#include "features/lucky_draw/turntable_screen.h"

// The wheels that recharging pays for. One tap draws again and again, while draws are left.
class Panel_LuckyDraw final : public TurntableScreen {
 public:
  void OnAwake() override;

 private:
  void UpdateBtn() override;
  void OnSwitch() override;
  void DrawNext(double rested) override;
  void EndRun() override { mAuto = false; }
  void OnStartClick();
  void OnRechargeClick();

  bool mAuto = false;
};

// The wheels for diamonds: one draw, of which the day's first is free, or ten in a row.
class Panel_DiamondLuckyDraw : public TurntableScreen {
 public:
  void OnAwake() override;

 private:
  void UpdateBtn() override;
  void OnSwitch() override;
  void DrawNext(double rested) override;
  void OnDrawn() override { mRestTenTime = std::max(mRestTenTime - 1, 0); }
  void OnArrived() override;
  void EndRun() override { mRestTenTime = 0; }
  bool IsBusy() const override { return !IsAtRest() || mRestTenTime > 0; }
  bool MayDrawFor(std::int64_t price) const;  // false: the player has been told why not
  void OnStartClick();
  void OnStartTenClick();

  int mRestTenTime = 0;  // draws still to come of ten
};

class Panel_DiamondLuckyDrawNew final : public Panel_DiamondLuckyDraw {
 private:
  Turntable& Wheels() const override { return LuckyDrawNew::Inst(); }
};

#pragma once
#include "base/date_time.h"
#include "ui/panel.h"

class Panel_GoddessPool final : public IPanel {
 public:
  void PlayGeteff();

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;

 private:
  void ShowGlow(bool shown);
  void DoTimer(TimeSpan ts);       // until a next-day pool pays
  void DoTimerLeave(TimeSpan ts);  // the same, or what is left of the pool's day
  void DisableBtn();
  void EnableBtn();  // the wait is over
  void OnLifeOver();
  void OnClickBtn();

  Ref<Object> btnEff;
};

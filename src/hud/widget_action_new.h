#pragma once
#include "ui/view.h"

// The HUD's unfolding menu.
class Widget_Action_new : public View {
 public:
  void CheckCharEvent();  // which of its entries are there now
  void UpdateMenuItems(bool animated);
  void InitOBGetReward();  // the button for watchers' rewards
  void InitHonorBattle();  // the entry to the battle of honour
};

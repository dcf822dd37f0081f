#pragma once
#include "ui/view.h"

// The HUD's unfolding menu.
class Widget_Action_new : public View {
 public:
  void UpdateMenuItems(bool animated);
  void InitOBGetReward();  // the button for watchers' rewards
};

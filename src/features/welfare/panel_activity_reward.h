#pragma once
#include "features/welfare/activity_quest.h"
#include "ui/panel.h"

struct PKS_ZC_GET_ACTIVITY_REWARD;

// Claims the stamina of these hours, or the day's tickets for sweeps.
class Panel_ActivityReward final : public IPanel {
 public:
  static Ptr<Panel_ActivityReward> Show(Shared<ActivityQuest> quest);

  void OnAwake() override;
  void OnOpen() override;

 private:
  void OnBtnClick();
  void GetResResult(const PKS_ZC_GET_ACTIVITY_REWARD& m);

  Shared<ActivityQuest> myInfo;
};

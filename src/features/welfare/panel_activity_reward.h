#pragma once
#include "features/welfare/activity_quest.h"
#include "ui/panel.h"

// Claims the stamina of these hours, the day's tickets for sweeps, or the diamonds of a member's card.
class Panel_ActivityReward final : public IPanel {
 public:
  static Ptr<Panel_ActivityReward> Show(Shared<ActivityQuest> quest);

  void OnAwake() override;
  void OnOpen() override;

 private:
  void ShowStamina();
  void ShowCard();
  void Present(std::string_view title, std::string_view picture, const std::string& description);
  void OnBtnClick();
  void DoReward(const ActivityQuest& claimed, const PKS_ZC_GET_ACTIVITY_REWARD& m);

  Shared<ActivityQuest> myInfo;
};

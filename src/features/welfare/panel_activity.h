#pragma once
#include "features/welfare/activity_manager.h"
#include "ui/panel.h"

// The day's liveness: what can still be done for it, and its chests.
class Panel_Activity final : public IPanel {
 public:
  static void GetResResult(const ActivityQuest& quest, const PKS_ZC_GET_ACTIVITY_REWARD& m);  // tells what it gave

  // How far the bar is filled. It jumps over the mark of each chest that is reached.
  static float SliderPosition(const List<int>& thresholds, int value);

  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnInvalidate() override;

 private:
  void ShowQuests();
  void ShowChests();
  void ShowNextChest();
  void OnGetRewardClick();
  void GetRewardResult(const PKS_ZC_GET_ACTIVITY_REWARD& m);

  bool isPackFull = false, m_wasDue = false;  // when the chest was claimed
};

class ListItem_Activity final : public View {
 public:
  void Init(Shared<ActivityQuest> quest);

 protected:
  void Created() override;
  void Clicked() override;  // a locked one says why

 private:
  void ShowButton(bool isClaim);
  void OnFuncClick();

  Shared<ActivityQuest> myInfo;
  bool m_isClaim = false;
};

class ListItem_ActivityBox final : public View {
 public:
  void OnInvalidate(Shared<ActivityBox> box);

 protected:
  void Clicked() override;

 private:
  Shared<ActivityBox> myInfo;
};

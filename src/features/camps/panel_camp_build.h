#pragma once
#include "ui/panel.h"

struct PKS_ZC_ACQUISITION_TASK_REWARD;

// The building of the player's camp: the quest can be taken on there.
class Panel_CampBuild final : public IPanel {
 public:
  Callback<void()> AcceptDone;  // once, when it is taken on the map of the gems

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;

 private:
  void ShowEntry(std::string_view caption, bool usable, bool grey);
  void OnClickEntry();
  void OnClickMap();
  bool InPVPZone = false;  // on the map of the gems
  bool m_asked = false;    // the quest was requested, and hasn't come yet
};

// What the gem has brought.
class Panel_CampBuildRes final : public IPanel {
 public:
  void Init(const PKS_ZC_ACQUISITION_TASK_REWARD& reward);
  void OnAwake() override;
  void OnOpen() override;

 private:
  void ShowLine(int line, bool applies, std::string_view value);
};

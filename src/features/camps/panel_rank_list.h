#pragma once
#include "ui/panel.h"

// The leaderboards of the two camps.
class Panel_RankList final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void Refresh();  // the list has come

 private:
  void OnTab(int index);
};

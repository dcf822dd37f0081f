#pragma once
#include "ui/panel.h"

class DungeonInfo;

// The captain's team is complete: it sets off on a tap, or by itself after ten seconds.
class Panel_TeamFull final : public IPanel {
 public:
  void Init(Shared<DungeonInfo> dungeon);
  void OnAwake() override;
  void OnOpen() override;

 private:
  void ShowSeconds(int left);
  void OnOkClick();
  void OnCancelClick() { SetVisible(false); }

  Shared<DungeonInfo> m_dungeon;
};

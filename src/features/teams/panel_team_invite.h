#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class DungeonInfo;
struct PKS_ZC_NEED_TEAM_HELP;
namespace engine {
class Label;
}

// Somebody calls for help with a dungeon: who, where, and what is in it for the player.
class Panel_TeamInvite final : public IPanel {
 public:
  bool Init(const PKS_ZC_NEED_TEAM_HELP& m);  // false: no such dungeon is known
  void OnAwake() override;
  void OnButtonClose() override { OnCancelClick(); }
  void OnOpen() override;

 private:
  void UpdateInviteState(int type);
  void ShowRewards();
  void UpdateRestTime(int mode);
  void OnSwitchClick();
  void OnAddClick();
  void OnJoinClick();
  void OnCancelClick();

  UI::Elements<Label> mLabels;
  Shared<DungeonInfo> dungeonInfo;
  int teamId = 0;
  bool m_ownRewards = false;  // those of the dungeon are shown, not those for helping
};

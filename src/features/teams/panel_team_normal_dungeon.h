#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class DungeonInfo;
namespace engine {
class Label;
}

// A dungeon with the teams that are published for it. While it is shown it asks for them again now and then.
class TeamLobby : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;

 protected:
  virtual int ShownType() const = 0;
  virtual void InitDungeonInfo() = 0;

  Shared<DungeonInfo> dungeonInfo;
  UI::Elements<Label> mLabels;

 private:
  Routine DoRefresh();
  void OnClickFunc();
  void OnInviteClick();
};

// The lobby of the dungeon that was chosen last, of whatever kind.
class Panel_TeamNormalDungeon final : public TeamLobby {
 public:
  static void Refresh();  // when it is shown
  void OnAwake() override;

 private:
  int ShownType() const override;
  void InitDungeonInfo() override;
  void OnOpenDetail();
  void OnOpenTowerDetail();
};

// The plain form, for the dungeon of the player's own team.
class Panel_DungeonTeam final : public TeamLobby {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  int ShownType() const override;
  void InitDungeonInfo() override;
  void OnClickTitle();
};

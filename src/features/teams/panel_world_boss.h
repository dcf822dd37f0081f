#pragma once
#include <string>

#include "ui/panel.h"

struct TeamBossDungeon;
class TabBar;

class ListItem_WorldBoss final : public View {
 public:
  void Init(Shared<TeamBossDungeon> boss);

 private:
  void OnGoClick();

  Shared<TeamBossDungeon> info;
};

// The bosses of the world by their levels, and when they come next.
class Panel_WorldBoss final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;

 private:
  void InitDungeonInfo();
  void ShowBand(int index);
  void UpdateTimer(const std::string& text);
  void OnClickHelp();

  Ref<TabBar> tabGroup;
};

// The boss in focus, and the way into its dungeon.
class Panel_WorldBossEntry final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void Enter();

 private:
  void OnClickHelp();
};

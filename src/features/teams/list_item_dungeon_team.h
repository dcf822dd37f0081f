#pragma once
#include "ui/list.h"
#include "ui/view.h"

class DungeonInfo;
struct Team;

// A published team: its four places, and the way into it, out of it, or with it into the dungeon.
class ListItem_DungeonTeam final : public View {
 public:
  static void Fill(UI::RowGroup grid, Shared<DungeonInfo> dungeon);  // with all that are published
  void Init(Shared<Team> team, Shared<DungeonInfo> dungeon);

 protected:
  void Created() override;

 private:
  void OnClickJoin();
  void OnClickLeave();
  void OnClickEntry();

  Shared<Team> team;
  Shared<DungeonInfo> m_dungeon;
};

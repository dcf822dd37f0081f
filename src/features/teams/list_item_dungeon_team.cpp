/*
 * Shows the published teams as rows of a list. Fill makes a row for each team in TeamManager's
 * list and hands it the dungeon they share; Init then draws the row from the team's members and
 * from whether it is the player's own. The row keeps both, since the buttons for joining and
 * entering need them later.
 */
#include "features/teams/list_item_dungeon_team.h"

#include "base/number.h"
#include "config/rows.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_entries.h"
#include "features/teams/team_manager.h"
#include "ui/small_parts.h"

COMPONENT(ListItem_DungeonTeam)

void ListItem_DungeonTeam::Fill(UI::RowGroup grid, Shared<DungeonInfo> dungeon) {
  auto& teams = TeamManager::teamList;
  FillList<ListItem_DungeonTeam>(grid, teams.Count(), [&](auto& row, int i) { row.Init(teams[i], dungeon); });
}

void ListItem_DungeonTeam::Created() {
  Clicks({{"Join", &ListItem_DungeonTeam::OnClickJoin},
          {"Leave", &ListItem_DungeonTeam::OnClickLeave},
          {"Entry", &ListItem_DungeonTeam::OnClickEntry}});
}

// A place has two looks, Taken and Free, and one of them is active at a time. A null member means
// an empty place, so nothing below the return may run for it.
static void ShowTeamPlace(Object& place, Shared<TeamMember> member) {
  auto taken = place.Find("Taken");
  taken->SetActive(bool(member));
  place.Find("Free")->SetActive(!member);
  if (!member) return;
  taken->Find("Name")->Get<Label>()->SetText(member->name);
  taken->Find("Job")->Get<Label>()->SetText(member->JobName());
  taken->Find("Level")->Get<Label>()->SetText("Lv." + ToText(member->level));
  taken->Find("Captain")->SetActive(member->isCaptain);
  auto face = taken->Find("Face")->Get<FaceIcon>();
  face->Show(member->faceUrl, FaceOfJob(member->job));
  face->SetOnline(member->isOnline);
}

void ListItem_DungeonTeam::Init(Shared<Team> newTeam, Shared<DungeonInfo> dungeon) {
  team = newTeam;
  m_dungeon = dungeon;
  const bool isMine = team == TeamManager::myTeam;
  Child("chosen")->SetActive(isMine);
  Child("Sprite_Join")->SetActive(!isMine);
  auto leave = Child("Sprite_Leave"), entry = Child("Sprite_Entry");
  leave->SetActive(isMine);
  entry->SetActive(isMine && TeamManager::IsCaptain());
  // Alone, the leave button sits at height 0. With the entry button shown it mirrors that one:
  // entry at −20 puts leave at 20.
  leave->SetLocalPosition({leave->LocalPosition().x, entry->Active() ? -entry->LocalPosition().y : 0, 0});
  auto places = Child("grid");
  // The children of the grid set how many places are drawn. With four of them and three members,
  // the last gets null and shows as free.
  for (int i = 0; i < places->ChildCount(); ++i)
    ShowTeamPlace(*places->Child(i), i < team->memberList.Count() ? team->memberList[i] : nullptr);
}

void ListItem_DungeonTeam::OnClickJoin() { TeamManager::AskJoinTeam(team->teamID, 0, false, m_dungeon->SceneID); }
void ListItem_DungeonTeam::OnClickLeave() { TeamManager::QuitTeam(); }
void ListItem_DungeonTeam::OnClickEntry() { EnterTeamDungeon(*m_dungeon, EnterFrom::Row); }

/*
 * Asks the captain to set off with a full team. OnOpen starts a countdown of ten seconds that
 * rewrites the OK button's text, and its end runs the same OnOkClick as a tap. Init has to supply
 * the dungeon before then, since OnOkClick reads it.
 */
#include "features/teams/panel_team_full.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_entries.h"
#include "features/teams/team_manager.h"
#include "ui/count_seconds.h"
#include "ui/ui.h"

COMPONENT(Panel_TeamFull)

void Panel_TeamFull::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"OK", &Panel_TeamFull::OnOkClick}, {"Cancel", &Panel_TeamFull::OnCancelClick}});
}

void Panel_TeamFull::Init(Shared<DungeonInfo> dungeon) {
  m_dungeon = dungeon;
  Child<Label>("Label_Title")->SetText(Format("{0}{1}", TEXT::LABEL("5196"), dungeon->Name));
}

void Panel_TeamFull::OnOpen() {
  Start(UI::CountSeconds(10, Bind(this, &Panel_TeamFull::ShowSeconds), Bind(this, &Panel_TeamFull::OnOkClick)));
}

void Panel_TeamFull::ShowSeconds(int left) {
  Child<Label>("Sprite_OK/Label_OK")->SetText(Format("{0}({1}s)", TEXT::LABEL("4006"), left));
}

void Panel_TeamFull::OnOkClick() {
  // Hidden before the check, so the panel goes away even when the team no longer sets off.
  SetVisible(false);
  if (TeamManager::IsCaptain() && !PLAYER::IsInDungeon)  // much may have happened in ten seconds
    EnterTeamDungeon(*m_dungeon, EnterFrom::FullTeam);
}

/*
 * Draws a dungeon and the teams published for it, for two screens. TeamLobby does the shared work:
 * opening draws at once and starts a routine that asks for the teams every 30 seconds, while
 * OnInvalidate redraws everything from TeamManager's state. The two screens differ in ShownType,
 * which picks NewTeamType or TeamType, and in InitDungeonInfo, which fills their own labels and
 * buttons.
 */
#include "features/teams/panel_team_normal_dungeon.h"

#include "app/popups.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/list_item_dungeon_team.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "features/teams/team_pictures.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_TeamNormalDungeon)
COMPONENT(Panel_DungeonTeam)

static std::string TeamEntryCondition(const DungeonInfo& dungeon) {
  return Format(TEXT::MESSAGE("TeamEntryCondition"), dungeon.LevelReq, dungeon.LeastPCCnt);
}

// --- what both have

void TeamLobby::OnAwake() {
  // Has to be gathered before the first OnInvalidate, which writes through it, as does
  // InitDungeonInfo in both screens.
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Func", &TeamLobby::OnClickFunc}, {"Invite", &TeamLobby::OnInviteClick}});
  Follow(RefreshTimer::Resets);
}

void TeamLobby::OnOpen() {
  OnInvalidate();
  // Without this, opening the panel again while the routine still runs could leave two of them
  // asking side by side.
  Stop("refresh");
  Start("refresh", DoRefresh());
}

Routine TeamLobby::DoRefresh() {
  // The wait comes first, so the routine's first request goes out 30 seconds after the opening.
  // ShownType is read in each round, so the requests follow a change of dungeon.
  while (true) {
    co_await Seconds(30);
    TeamManager::GetTeamTypeList(ShownType());
  }
}

void TeamLobby::OnInvalidate() {
  dungeonInfo = PLAYER::GetTeamDungeon(ShownType());
  // Being published isn't enough: a team that is published for another dungeon doesn't count as
  // published here.
  const bool publishedHere = TeamManager::IsPublished && TeamManager::TeamType == ShownType();
  // For a player without a team, who may create one, and for a captain. The other members of a
  // team don't get the button.
  Child("Sprite_Func")->SetActive(dungeonInfo && (!TeamManager::InTeam() || TeamManager::IsCaptain()));
  // Calling for help takes a captain whose team is published for this very dungeon, and the
  // TeamGuard kind has no such call.
  Child("Sprite_Invite")
      ->SetActive(dungeonInfo && TeamManager::IsCaptain() && publishedHere &&
                  dungeonInfo->DungeonType != DEF_DUNGEON::TeamGuard);
  Child("ScrollView")->SetActive(bool(dungeonInfo));
  // Everything below reads dungeonInfo. For an unknown type the buttons and the list have been
  // hidden above, and the labels keep their old text.
  if (!dungeonInfo) return;
  TeamManager::dungeonID = dungeonInfo->ID;
  mLabels["Title"]->SetText(dungeonInfo->Name);
  mLabels["Func"]->SetText(TEXT::LABEL(publishedHere ? "tcld" : "cjdw"));
  UI::SetGold(Child("Sprite_Func"), !publishedHere);  // then it is time to set off
  mLabels["Rule"]->SetText(dungeonInfo->RoleDescription);
  ShowMonsterPortrait(Child<Picture>("Boss"), dungeonInfo->IconName);
  const bool isBoss = dungeonInfo->DungeonType == DEF_DUNGEON::TeamBoss;
  Child<Picture>("Place")->SetTexture(
      Resource::Load<Texture>(isBoss ? "UI/Texture/Place/lair" : dungeonInfo->AtlasName));
  // Comes after the title is set, because for a boss the lobby replaces the dungeon's name with
  // that of the boss.
  InitDungeonInfo();
  ListItem_DungeonTeam::Fill(Child("ScrollView/Grid"), dungeonInfo);
}

void TeamLobby::OnClickFunc() {
  // Without a team the button creates one for the shown dungeon; for a captain it turns publishing
  // off or on. It reads dungeonInfo without a check, which holds because OnInvalidate hides the
  // button while that is null.
  if (!TeamManager::InTeam()) TeamManager::CreateTeam(ShownType(), dungeonInfo->SceneID);
  else if (TeamManager::IsPublished) TeamManager::UnpublishTeam();
  else TeamManager::PublishTeam();
}

void TeamLobby::OnInviteClick() {
  if (GameManager::CanInvite) TeamManager::NeedHelp();
  else UI::FloatingMessage("TeamInviteLimit");
}

// --- the lobby

void Panel_TeamNormalDungeon::Refresh() {
  // Does nothing while there is no lobby, so callers needn't look for one first.
  if (auto lobby = UI::GetPanelExist<Panel_TeamNormalDungeon>()) lobby->Invalidate();
}

void Panel_TeamNormalDungeon::OnAwake() {
  UI::AddPanel(this);
  TeamLobby::OnAwake();
  Clicks({{"WorldBoss", &Panel_TeamNormalDungeon::OnOpenDetail},
          {"TowerDetail", &Panel_TeamNormalDungeon::OnOpenTowerDetail}});
}

int Panel_TeamNormalDungeon::ShownType() const { return TeamManager::NewTeamType; }

void Panel_TeamNormalDungeon::InitDungeonInfo() {
  const bool isBoss = dungeonInfo->DungeonType == DEF_DUNGEON::TeamBoss;
  const bool isTower = dungeonInfo->DungeonType == DEF_DUNGEON::Tower;
  Child("Sprite_WorldBoss")->SetActive(isBoss);
  Child("Sprite_TowerDetail")->SetActive(isTower);
  if (isBoss) {
    auto boss = TeamBossDungeon::OfDungeon(dungeonInfo->ID);
    // Fills curTBDInfo only when it is empty, so a boss that was chosen before stays chosen.
    if (!PLAYER::curTBDInfo) PLAYER::curTBDInfo = boss;
    mLabels["Title"]->SetText(boss->BossName);
    mLabels["Desc"]->SetText(TEXT::MESSAGE("TeamDungeonDesc"));
  } else if (isTower) {
    mLabels["Desc"]->SetText(TEXT::MESSAGE("TowerDungeonTip"));
  } else {
    mLabels["Desc"]->SetText(TeamEntryCondition(*dungeonInfo));
  }
}

void Panel_TeamNormalDungeon::OnOpenDetail() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("TeamBossHelpTitle"),
                                                     TEXT::LABEL("TeamBossHelpDetail"));
}
void Panel_TeamNormalDungeon::OnOpenTowerDetail() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("TowerDungeonTitle"),
                                                     dungeonInfo->Instruction + "\n" + dungeonInfo->RoleDescription);
}

// --- the plain form

void Panel_DungeonTeam::OnAwake() {
  UI::AddPanel(this);
  TeamLobby::OnAwake();
  Clicks({{"Title", &Panel_DungeonTeam::OnClickTitle}});
}

void Panel_DungeonTeam::OnOpen() {
  // Folded here and not in InitDungeonInfo, so that a redraw while the panel is shown leaves
  // opened details open.
  Child("DetailPanel")->SetActive(false);
  TeamLobby::OnOpen();
}

int Panel_DungeonTeam::ShownType() const { return TeamManager::TeamType; }

void Panel_DungeonTeam::InitDungeonInfo() {
  mLabels["Desc"]->SetText(TeamEntryCondition(*dungeonInfo));
  mLabels["Detail1"]->SetText(dungeonInfo->Instruction);
  mLabels["Detail2"]->SetText(dungeonInfo->RoleDescription);
  FillRewards(Child("DetailPanel/ScrollView/rewardGroup"), PossibleRewards(*dungeonInfo), {.counts = false});
}

void Panel_DungeonTeam::OnClickTitle() {
  auto detail = Child("DetailPanel");
  detail->SetActive(!detail->Active());
}

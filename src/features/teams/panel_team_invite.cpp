/*
 * Shows a call for help from another team and lets the player join it, buy an entry or turn it
 * down. OnNeedTeamHelp drops calls during PVP, holds one back while the loading panel is up and
 * shows others at once; QuietArrival::TeamHelp brings up the held one. Init fills the popup, and
 * ShowRewards draws one of two reward lists by m_ownRewards, so switching and changed entry counts
 * both end there.
 */
#include "features/teams/panel_team_invite.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/team_entries.h"
#include "features/teams/team_manager.h"
#include "features/teams/team_pictures.h"
#include "net/messages/teams.h"
#include "net/requests/teams.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_TeamInvite)

static std::optional<PKS_ZC_NEED_TEAM_HELP> helpCallWhileLoading;

static void ShowHelpCall(const PKS_ZC_NEED_TEAM_HELP& m) {
  auto popup = UI::GetPanel<Panel_TeamInvite>();
  // Filled before it is shown. A call for an unknown dungeon doesn't bring the popup up.
  if (popup->Init(m)) popup->SetVisible(true);
}

namespace NET::GAME_RES {

void OnNeedTeamHelp(const PKS_ZC_NEED_TEAM_HELP& m) {
  if (MapManager::PVPType != Util::PVPType::None) return;
  // There is room for one call: a second one during the same loading replaces the first.
  if (UI::IsPanelVisible("Panel_Loading")) helpCallWhileLoading = m;
  else ShowHelpCall(m);
}

}  // namespace NET::GAME_RES
void QuietArrival::TeamHelp() {
  // Taking the call also empties the slot, so it is shown once and not again at the next arrival.
  if (auto call = std::exchange(helpCallWhileLoading, {})) ShowHelpCall(*call);
}
// Forgets a held call, so that a later arrival has nothing left to show.
void CharacterEnd::TeamHelp() { helpCallWhileLoading.reset(); }

void Panel_TeamInvite::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Cancel", &Panel_TeamInvite::OnCancelClick},
          {"Join", &Panel_TeamInvite::OnJoinClick},
          {"Add", &Panel_TeamInvite::OnAddClick},
          {"Switch", &Panel_TeamInvite::OnSwitchClick}});
  PLAYER::ReflushTeamRest += Bind(this, &Panel_TeamInvite::UpdateRestTime);
}

bool Panel_TeamInvite::Init(const PKS_ZC_NEED_TEAM_HELP& m) {
  auto dungeon = PLAYER::GetTeamDungeon(m.teamType);
  // Leaves before any member is written, so a failed call keeps the dungeon and team of the
  // earlier one together.
  if (!dungeon) return false;
  dungeonInfo = dungeon;
  teamId = m.teamId;
  UpdateInviteState(dungeon->DungeonType);
  const auto minutes = ConstConfig().Get("IgnoreTeamHelpTime");
  Child<Sprite>("Sprite_CampIcon")->SetSpriteName(CampCrest(m.camp));
  mLabels["Title"]->SetText(Format(TEXT::LABEL("5195"), m.charName, "Lv." + ToText(m.charLevel), dungeon->Name));
  mLabels["Tip"]->SetText(Format(TEXT::LABEL("TeamInviteTip"), minutes));
  // Starts with the dungeon's own rewards while entries for it are left, and with those for
  // helping once they are used up.
  m_ownRewards = TeamDungeonKind::Of(dungeon->DungeonType).EntriesLeft() > 0;
  ShowRewards();
  return true;
}

void Panel_TeamInvite::UpdateInviteState(int type) {
  const bool isBoss = type == DEF_DUNGEON::TeamBoss;
  Child("Sprite_Switch")->SetActive(!isBoss);
  mLabels["DunTitle"]->SetText(Format(TEXT::LABEL(isBoss ? "5660" : "5199"), dungeonInfo->Name));
}

void Panel_TeamInvite::OnOpen() { Child<Toggle>("Ignore")->SetValue(false); }

void Panel_TeamInvite::ShowRewards() {
  auto& kind = TeamDungeonKind::Of(dungeonInfo->DungeonType);
  const int left = kind.EntriesLeft();
  // The codes in brackets colour the number: 3 left shows in amber, 0 in red, and [-] ends the
  // colour.
  const auto count = Format("{0}{1}[-]", left > 0 ? "[e6a451]" : "[ff0000]", left);
  const bool counted = m_ownRewards && kind.type != DEF_DUNGEON::TeamByKey;
  mLabels["Reward"]->SetText(TEXT::LABEL(m_ownRewards ? "5194" : "5193"));
  mLabels["Count1"]->SetText(counted ? Format(TEXT::LABEL("5192"), count) : "");
  Child("Sprite_Add")->SetActive(m_ownRewards && kind.IsSold());
  const auto forHelping = ConstConfig().Get("TeamHelpRewardItem");
  // Amounts are shown just for the helping rewards, which are a fixed list from the config; the
  // dungeon's own are only possible ones.
  FillRewards(Child("ScrollView/Grid"), m_ownRewards ? PossibleRewards(*dungeonInfo) : UI::ParseRewards(forHelping),
              {.counts = !m_ownRewards});
}

void Panel_TeamInvite::UpdateRestTime(int mode) {
  // The event can come before the first Init, while dungeonInfo is still null.
  if (dungeonInfo && mode == dungeonInfo->DungeonType) ShowRewards();
}

void Panel_TeamInvite::OnSwitchClick() {
  m_ownRewards = !m_ownRewards;
  ShowRewards();
}

void Panel_TeamInvite::OnAddClick() { AskToBuyEntry(TeamDungeonKind::Of(dungeonInfo->DungeonType)); }

void Panel_TeamInvite::OnJoinClick() {
  TeamManager::AskJoinTeam(teamId, 0, true, dungeonInfo->SceneID);
  SetVisible(false);
}

void Panel_TeamInvite::OnCancelClick() {
  // The tick takes effect here and not on joining. The close button gets here too, through
  // OnButtonClose.
  if (Child<Toggle>("Ignore")->Value()) NET::GAME_REQ::Request_IgnoreTeamHelp();
  SetVisible(false);
}

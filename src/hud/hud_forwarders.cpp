// Calls from the rest of the game to the HUD's widgets, through the HUD's root.
#include "features/teams/team_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "hud/widget_hud_player.h"
#include "hud/widget_hud_target.h"
#include "hud/widget_quest.h"
#include "hud/widget_team.h"

using Hud = Panel_PlayerInfoSimple;

// The widget is used without a check, as in the other calls here that go through one, so the HUD
// must have its widgets before the game calls in.
void Hud::UpdateName(std::string_view name) { player_hud->OnUpdateName(name); }
void Hud::InitPlyaer_HudIcon(std::string_view hudicon, bool isNewIcon) { player_hud->OnInitHud(hudicon, isNewIcon); }
void Hud::ShowCaptain(bool isVisible) { player_hud->ShowCaptain(isVisible); }
void Hud::SetPlayerEvent(bool enable) { player_hud->SetEvent(enable); }
// Unlike SetPlayerEvent, this also invalidates the player's part of the HUD after the switch.
void Hud::SetPlayerHudEvent(bool enable) {
  player_hud->SetEvent(enable);
  Invalidate_PlayerHud();
}
bool Hud::IsVisible_TargetHud() const { return target_hud->object->Active(); }

void Hud::ShowMenu(bool isVisible) { function->object->SetActive(isVisible); }
// Leaves it to the widget what becomes visible, whereas ShowMenu switches its whole object on or
// off.
void Hud::EnableFunctionMenu(bool isEnable) { function->SetVisible(isEnable); }
bool Hud::Function_IsMenuVisible() const { return function->IsMenuVisible(); }
void Hud::Function_RedDot() { function->RedDotInvalidate(); }
// Widget_Email calls this after a click on its icon, so that the function menu drops its mail dot
// together with the icon's own.
void Hud::HideFuncEmailRedDot() { function->HideEmailRedDot(); }
void Hud::ShowShopTip(float discount) { function->SetShopTip(discount); }
void Hud::SetToggleFunction() { function->OnToggleClick(); }
Vector3 Hud::PlaceOfFeature(int limit) const {
  // The argument of value_or is worked out before the call, so "Texture_job" must exist below the
  // player's widget even when the menu does return a place.
  return function->PlaceOfFeature(limit).value_or(player_hud->object->Find("Texture_job")->Position());
}

bool Hud::Action_IsShowTime() const { return action->IsShowItem(); }
void Hud::ActionToggleClick() { action->OnToggleClick(); }
void Hud::SetActionShowItem() { action->SetShowItem(); }
void Hud::SetActionAutoHunt(bool isEnable) { action->SetAutoHuntVisible(isEnable); }
void Hud::SetAutoHuntWork(bool enable) { action->SetAutoHuntWork(enable); }
// The answer comes from the action widget, not from PLAYER::auto_hunt, which Panel_Attack reads.
bool Hud::IsAutoHunt() const { return action->IsAutoHuntEnable(); }
void Hud::SetActionEffMask(bool isEnable) { action->SetEffMaskVisible(isEnable); }
void Hud::SetActionEffMaskPos(const Vector3& pos) { action->SetActionEffMaskPos(pos); }
void Hud::SetEffMaskWork(bool enable) { action->SetEffMaskWork(enable); }
bool Hud::IsEffMask() const { return action->IsEffMaskEnable(); }
void Hud::SetPackageEnable(bool enable) { action->SetPackageEnable(enable); }
void Hud::ShowTeamDungeon(bool isVisible) { action->ShowTeamDungeon(isVisible); }
void Hud::SetPetDie(bool isVisible) { action->SetPetDie(isVisible); }
void Hud::Check_PetDie() { action->Check_PetDie(); }
void Hud::SetForChatPos(bool isHide) { action->SetForChatPos(isHide); }

void Hud::ShowQuest(bool isVisible) { quest->object->SetActive(isVisible); }
bool Hud::CheckWidgetQuest() const { return quest->object->Active(); }
void Hud::SetQuestRed(bool enable) { quest->SetRed(enable); }
// Goes to the quest widget, not to the team widget: the two have separate calls for showing a
// team.
void Hud::EnableTeam(bool hideQuest) { quest->EnableTeam(hideQuest); }
void Hud::DisableTeam() { quest->DisableTeam(); }
void Hud::DestroyGuide() { quest->DestroyGuide(); }
std::string Hud::GetGuideIcon() const { return quest->GuideIcon(); }
void Hud::InitTeam() {
  team->OnInit();
  // Only ever turns the captain's mark on. For anybody else it stays as it was, and
  // ShowCaptain(false) has to clear it.
  if (TeamManager::IsCaptain()) player_hud->ShowCaptain(true);
}
void Hud::RestTeam() { team->Rest(); }
void Hud::HideTeam() { team->Hide(); }
void Hud::ShowTeam() { team->Show(); }
// The meaning is turned round: with room, hasRoom is true and the team gets GiveWay(false);
// without room it gets GiveWay(true).
void Hud::AllowTeam(bool hasRoom) { team->GiveWay(!hasRoom); }
bool Hud::IsTeamVisible() const { return team->IsTeamShow(); }
// Static, like the next two calls, so it does not need the team widget. The caller receives the
// handle of the task.
TaskHandle Hud::OnTransferCaptain(int applyUid) { return Widget_Team::OnTransferCaptain(applyUid); }
TaskHandle Hud::OnJoinTeam(int applyID) { return Widget_Team::OnJoinTeam(applyID); }
void Hud::OnStopCoroutine(int applyUid) { Widget_Team::OnStopCoroutine(applyUid); }

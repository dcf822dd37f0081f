// The server's messages about the battle for the flags.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/text.h"
#include "features/camps/battle_entries.h"
#include "features/camps/battle_results.h"
#include "features/camps/camp.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_id.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp_battle.h"
#include "hud/panel_player_info_simple.h"
#include "hud/vek_gauage_bar.h"
#include "hud/widget_leave_dungeon.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace NET::GAME_RES {

// Follows the taking of one flag. An owner that is a camp puts a tip on the flag, an interruption
// removes it, and a message with neither leaves the flag without a camp. The flag changes hands
// only with done, so a tip for camp 1 leaves the old owner in place until then.
void OnCampBattleAreaProcess(const PKS_ZC_CAMPBATTLE_AREA_PROCESS& m) {
  auto flag = CharacterManager::GetActor(m.flagID);
  // The flag may not be among the actors known here, and then there is nothing to change.
  if (!flag) return;
  const Util::CampType owner = AsCampType(m.owner);
  if (m.interrupt) {
    if (auto tip = flag->GetCampBattleFlag()) engine::Destroy(tip);
  } else if (owner != Util::CampType::None) {
    const std::string effect = owner == Util::CampType::Freedom ? "Eff_UI_SXTW" : "Eff_UI_SYLM";
    flag->AddCampBattleFlagTip(
        OBJ::CreateObject("Effect/Eff_Prefab/Eff_UI/Eff_UI_ShuiJing/" + effect, UI::GetGroupUIMSG(), true));
  } else {
    flag->Info->Camp = owner;
  }
  if (m.done) {
    flag->Info->Camp = owner;
    if (flag->m_gaugeBar) flag->UpdateGuage();
  }
}

void OnCampBattleChange(const PKS_ZC_CAMPBATTLE_AREA_CHANGE& m) {
  // Areas are numbered from 1, so area 3 goes to index 2. Other numbers are dropped before they
  // can reach past the array.
  if (m.areaID < 1 || m.areaID > 3) return;
  // Stored before the board is told to update its areas.
  CampBattleManager::Area[m.areaID - 1] = m.owner;
  auto board = UI::SetVisiblePanel<Panel_CampBattle>(true);
  board->UpdateArea();
  board->Init(Panel_CampBattle::Running);
}

void OnCampBattleAreaDone(const PKS_ZC_CAMPBATTLE_AREA_ALLDONE& m) {
  CampBattleManager::AllDone = m.owner;
  // The countdown starts from the moment this message arrives. OnCampBattleInfo starts it from the
  // time the server sends, which suits a player who joins later.
  CampBattleManager::CountDownToWin(RefreshTimer::GetSyncTime());
  UI::SetVisiblePanel<Panel_CampBattle>(true)->SetAllDone();
}

void OnCampBattleNotify(const PKS_ZC_NOTIFY_CAMP_BATTLE_START& m) {
  // No call goes to a player who is already on the battle map, has no actor yet, or hasn't opened
  // the battle.
  if (CampBattleManager::IsBattleMap(-1) || !PLAYER::CurrentActor() || !Panel_CampWarEntry::CheckOpen()) return;
  // Filled before it is shown, so it doesn't open with the text and times of an earlier call.
  UI::GetPanel<Panel_CampBattleEntry>()->Init(m.step);
  UI::SetVisiblePanel<Panel_CampBattleEntry>(true);
}

void OnCampBattleKill(const PKS_ZC_CAMPBATTLE_KILL& m) {
  // The message carries totals, not additions, so a repeated message does no harm. A camp that is
  // neither of the two changes no total.
  if (m.owner == CampId::Freedom) CampBattleManager::FreedomKill = m.num;
  if (m.owner == CampId::Royal) CampBattleManager::RoyalKill = m.num;
  if (m.isMyself) CampBattleManager::OwnKill = m.ownKill;
  UI::SetVisiblePanel<Panel_CampBattle>(true)->Refresh();
}

void OnCampBattleLastWinner(const PKS_ZC_CAMPBATTLE_LAST_WINNER& m) {
  CampBattleManager::LastWinner = m.winner;
  // The winner may arrive before or after the phase reaches End. UpdateLastWin shows it only in
  // that phase, and otherwise the stored value waits for BeginEnd.
  CampBattleManager::UpdateLastWin();
}

void OnCampBattleResult(const PKS_ZC_CAMPBATTLE_AREA_RESULT& m) {
  // The board makes way for the results and returns through BeginEnd when they close.
  UI::SetVisiblePanel<Panel_CampBattle>(false);
  UI::GetPanel<Panel_CampBattleRes>()->Init(m);
  UI::SetVisiblePanel<Panel_CampBattleRes>(true);
  // Has to be stored by the time the results close, as the board that follows shows the last
  // winner.
  CampBattleManager::LastWinner = m.winner;
}

void OnCampBattleEqualResult(const PKS_ZC_CAMPBATTLE_EQUAL& m) {
  CampBattleManager::LastWinner = m.winner;
  // This outcome opens no result screen; the board goes straight to its final layout.
  UI::GetPanel<Panel_CampBattle>()->Init(Panel_CampBattle::Over);
  if (UI::IsPanelVisible<Panel_PlayerInfoSimple>()) UI::MadeHud()->LeaveDungeon->InitFindNPC(false);
}

void OnCampBattleInfo(const PKS_ZC_CAMPBATTLE_INFO& m) {
  if (m.isEnd) {
    // An ended battle has no scores to take over; BeginEnd clears them and sets the phase.
    CampBattleManager::BeginEnd();
  } else {
    CampBattleManager::FreedomKill = m.freedomKill;
    CampBattleManager::RoyalKill = m.royalKill;
    CampBattleManager::Area = {m.area1, m.area2, m.area3};
    UI::GetPanel<Panel_CampBattle>()->UpdateBattleInfo();
    // Cleared first, because a restTime that can't be parsed starts no countdown, and one from
    // before a lost connection must not run on.
    CampBattleManager::StopTime.reset();
    if (const DateTime since = DateTime::Parse(m.restTime)) CampBattleManager::CountDownToWin(since);
  }
  // Shown in both cases, even if BeginEnd returned early because the results are open.
  UI::SetVisiblePanel<Panel_CampBattle>(true);
}

void OnCampBattleLimit(const PKS_ZC_CAMPBATTLE_NOTOPEN& m) {
  auto actor = CharacterManager::GetActor(m.uid);
  if (!actor) return;
  // An actor still in WRAP is put back to idle, so the refusal doesn't leave it standing in that
  // state.
  if (actor->Is(CharacterState::WRAP)) actor->ChangeToIdle();
  UI::FloatingBox(Format(TEXT::MESSAGE("CampBattleLimit"), CampNameLabel(static_cast<int>(actor->Info->Camp))));
}

}  // namespace NET::GAME_RES

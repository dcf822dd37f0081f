/*
 * Leads the player from step to step in the two zones that SetEnable accepts. Start stores a state
 * and a callback, DoNext runs the callback while Leads holds, and SetCurState with None ends it.
 * The path effect follows that state and the player's movement. Beside this, CheckShowCollect
 * offers goods close to the player, and ArrivalDone::BattleAssist uses flags that were set for the
 * next arrival.
 */
#include "features/quests/battle_assist_manager.h"

#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "actors/own_way.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/vek_gauage_bar.h"
#include "hud/widget_leave_dungeon.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

BattleAssistManager::State BattleAssistManager::CurState = State::None;
bool BattleAssistManager::Enable = false;
bool BattleAssistManager::AutoCrystalInPVP1 = false;
bool BattleAssistManager::AutoFlagInPVP1 = false;
bool BattleAssistManager::AutoNPCInPVP2 = false;
Callback<void()> BattleAssistManager::Continue;
Ref<Object> BattleAssistManager::AutoPathEffect;

void BattleAssistManager::SetEnable(int zoneID) { Enable = zoneID == DEF_PVP::ZONE1 || zoneID == DEF_PVP::ZONE2; }

void BattleAssistManager::Start(State state, Callback<void()> nextStep) {
  if (Pointer::Clicked()) PLAYER::RestThumb();  // or the stick would end it at once
  // Enable is not tested here. Outside the two zones the state is stored, but Leads stays false
  // and DoNext does nothing.
  CurState = state;
  Continue = std::move(nextStep);
  NET::GAME_REQ::HeadNowhere();
}
bool BattleAssistManager::Leads() { return Enable && CurState != State::None; }
void BattleAssistManager::DoNext() {
  if (!Leads()) return;
  // The copy keeps the running callback alive if it calls Start, which assigns to Continue.
  auto step = Continue;  // which may start another
  step();
}
void BattleAssistManager::SetCurState(State state) {
  if (!Enable) return;
  CurState = state;
  // Takes the effect away at once instead of at the next UpdateAutoPathEffect.
  if (state == State::None) DisablePathEff();
}
void BattleAssistManager::NormalSetState(State state) {
  // Only None has work to do here: it ends the treasure search and removes its object.
  if (state != State::None) return;
  if (PLAYER::SearchTreasure) Destroy(PLAYER::SearchTreasure.Get());
  PLAYER::SearchTreasure = nullptr;
  if (PLAYER::curQuestInfo) QuestManager::FindTreasureState = false;
}

void BattleAssistManager::DisablePathEff() {
  if (AutoPathEffect) Destroy(AutoPathEffect.Get());
  AutoPathEffect = nullptr;
}
void BattleAssistManager::UpdateAutoPathEffect() {
  if (!Enable) return;
  auto player = PLAYER::CurrentActor();
  // Standing still removes the effect too; it is created again once the player moves.
  if (CurState == State::None || !player || !player->IsMove()) return DisablePathEff();
  if (!AutoPathEffect)
    AutoPathEffect = OBJ::CreateObject("Effect/Eff_Prefab/Eff_UI/Eff_UI_Common/Eff_UI_Zdxlz", UI::GetRoot(), true);
}

void BattleAssistManager::CheckShowCollect() {
  static DateTime lastCheck;
  constexpr double Seconds = 0.5;
  constexpr float Reach = 3;
  const DateTime now = RefreshTimer::GetSyncTime();
  auto player = PLAYER::CurrentActor();
  // Tested before the time is noted, so a call without a player does not use up the interval.
  if (!player || !player->m_gaugeBar) return;
  // A call 0.4 seconds after the last check returns, one after 0.6 goes on. A time before
  // lastCheck counts as due, or checks would stop until the clock caught up.
  if (now >= lastCheck && (now - lastCheck).TotalSeconds() <= Seconds) return;  // the clock may have been set back
  lastCheck = now;
  const Vector3 place = player->object->Position();
  Ref<Actor> goods;
  // Distance is measured on the ground, from x and z; height is left out.
  if (!player->IsCollecting) goods = CharacterManager::GetNearestGoodsInRange({place.x, place.z}, Reach);
  // Also called without goods, so that an earlier offer is withdrawn when the player walks away or
  // is already collecting.
  player->m_gaugeBar->EnableCollect(bool(goods), goods);
}

// The player has arrived somewhere.
void ArrivalDone::BattleAssist() {
  using Assist = BattleAssistManager;
  auto hud = UI::Hud();
  if (hud && MapManager::zoneID == DEF_PVP::ZONE1) {
    // Both flags are cleared together, so one arrival uses up both. If both were set, the crystal
    // wins and the flag is dropped. Outside ZONE1 or without a hud they stay set.
    const bool crystal = std::exchange(Assist::AutoCrystalInPVP1, false);
    const bool flag = std::exchange(Assist::AutoFlagInPVP1, false);
    if (crystal) hud->LeaveDungeon->OnAcceptDone();
    else if (flag) hud->LeaveDungeon->OnFlagEvent();
  }
  // Unlike the two above, this one is cleared by an arrival in whatever zone, even if nothing is
  // then done with it.
  const bool npc = std::exchange(Assist::AutoNPCInPVP2, false);
  if (hud && npc && MapManager::zoneID == DEF_PVP::ZONE2) hud->LeaveDungeon->OnFindNPCEvent();
}

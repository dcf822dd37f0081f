#include "features/camps/camp_battle_manager.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "features/camps/battle_results.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp_battle.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_leave_dungeon.h"
#include "net/requests/camps.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

using CampState = CampBattleManager::State;

int CampBattleManager::BattleID = 0;
bool CampBattleManager::IsFamous = false;
DateTime CampBattleManager::CurCleanTime, CampBattleManager::CurRefreshTime, CampBattleManager::CurEndTime;
std::array<int, 3> CampBattleManager::Area{};
int CampBattleManager::FreedomKill = 0, CampBattleManager::RoyalKill = 0, CampBattleManager::OwnKill = 0;
int CampBattleManager::LastWinner = 0, CampBattleManager::AllDone = 0;
std::optional<DateTime> CampBattleManager::StopTime;
CampState CampBattleManager::mState = CampState::Clean;

static CampSchedule s_schedule;
static bool s_scheduleRead = false;
static Ref<Panel_CampBattle> s_battlePanel;  // ends with its scene: none means that the player has just come

Row CampBattleManager::Config() { return DataListManager::inst.GetData("CampBattleConfig", 1); }

void CampBattleManager::Init() {
  if (s_scheduleRead) return;
  Guarded("the times of the camp battle", [] {
    s_schedule = CampSchedule(Config());
    BattleID = Config().GetInt("MapID");
    mState = CalcCurState(RefreshTimer::GetSyncTime(), false);
    s_scheduleRead = true;
  });
}

bool CampBattleManager::IsBattleMap(int zoneID) {
  return s_scheduleRead && BattleID == (zoneID == -1 ? MapManager::zoneID : zoneID);
}

bool CampBattleManager::CanEnterWorldMap(Ptr<Actor>) {
  const State state = CalcCurState(RefreshTimer::GetSyncTime(), false);
  if (state == State::Clean) return false;
  return state == State::NotifyHall ? IsFamous : PLAYER::IsAlreadyJoin();
}

std::string CampBattleManager::CampBattleOpenTime() { return s_schedule.OpenTimeText(RefreshTimer::GetSyncTime()); }
std::string CampBattleManager::CampBattleDungeonOpenTime() {
  return s_schedule.EndTimeText(RefreshTimer::GetSyncTime());
}
int CampBattleManager::CampBattleTimes() { return s_schedule.OpenedToday(RefreshTimer::GetSyncTime()); }

// --- phases

CampState CampBattleManager::CalcCurState(DateTime now, bool refreshUI) {
  const auto [state, times] = s_schedule.PhaseAt(now);
  CurCleanTime = times.clean;
  CurRefreshTime = times.start;
  CurEndTime = times.end;
  if (refreshUI && UI::IsPanelVisible<Panel_CampBattle>()) Begin(state);
  return state;
}

void CampBattleManager::Begin(State state) {
  if (state == State::Clean) return;
  if (state == State::End) return BeginEnd();
  UI::SetVisiblePanel<Panel_CampBattle>(true)->Init(state == State::Start ? Panel_CampBattle::Running
                                                                          : Panel_CampBattle::Announced);
}

static void ShowTheWinner() {
  UI::SetVisiblePanel<Panel_CampBattle>(true)->Init(Panel_CampBattle::Over);
  if (UI::IsPanelVisible<Panel_PlayerInfoSimple>())
    UI::GetPanel<Panel_PlayerInfoSimple>()->LeaveDungeon->InitFindNPC(true);
}

void CampBattleManager::BeginEnd() {
  if (UI::IsPanelVisible<Panel_CampBattleRes>()) return;
  ShowTheWinner();
  Reset();
  mState = State::End;
}

void CampBattleManager::UpdateLastWin() {
  if (IsBattleMap(-1) && mState == State::End) ShowTheWinner();
}
void ArrivalDone::CampBattle() { CampBattleManager::UpdateLastWin(); }

void CampBattleManager::Process() {
  if (!IsBattleMap(-1)) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (const State next = s_schedule.Following(mState, now); next != mState) {
    Begin(next);
    mState = next;
  }
  if (s_battlePanel || !PLAYER::CurrentActor()) return;
  s_battlePanel = UI::SetVisiblePanel<Panel_CampBattle>(true);
  NET::GAME_REQ::Request_CampBattleInfo();
  mState = CalcCurState(now, true);
  if (HonorBattleManager::CanJoinBattle()) HonorBattleManager::UpdateBattlePanel();  // the two may share their map
}
void ZoneFrame::CampBattles() {
  HonorBattleManager::Process();
  CampBattleManager::Process();
}

void CampBattleManager::CountDownToWin(DateTime since) {
  StopTime = since.AddSeconds(Config().GetInt("WinAfterAllDone"));
}

void CampBattleManager::Reset() {
  Area = {};
  AllDone = FreedomKill = RoyalKill = OwnKill = 0;
}

/*
 * Follows the daily camp battle through its phases and keeps its owners, kills and last winner.
 * CampSchedule works out the times, while this code remembers the phase and opens the board that
 * suits it. Init has to succeed first, since until then no map counts as the battle map. Process
 * runs each frame but acts on that map alone: it moves the phase on and, on arrival, opens the
 * board and asks the server how things stand. The message handlers write the shared statics, and
 * BeginEnd clears the scores for the next battle.
 */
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
bool CampBattleManager::IsFamous = false, CampBattleManager::FinishInit = false;
DateTime CampBattleManager::CurCleanTime, CampBattleManager::CurHallTime, CampBattleManager::CurNormalTime,
    CampBattleManager::CurRefreshTime, CampBattleManager::CurEndTime;
std::array<int, 3> CampBattleManager::Area{};
int CampBattleManager::FreedomKill = 0, CampBattleManager::RoyalKill = 0, CampBattleManager::OwnKill = 0;
int CampBattleManager::LastWinner = 0, CampBattleManager::AllDone = 0;
std::optional<DateTime> CampBattleManager::StopTime;
CampState CampBattleManager::mState = CampState::Clean;
Ref<Panel_CampBattle> CampBattleManager::mBattlePanel;

static CampSchedule s_schedule;

Row CampBattleManager::Config() { return DataListManager::inst.GetData("CampBattleConfig", 1); }

void CampBattleManager::InitTimeInfo(const Row& config) { s_schedule = CampSchedule(config); }

void CampBattleManager::Init() {
  if (FinishInit) return;
  Guarded("the times of the camp battle", [] {
    InitTimeInfo(Config());
    BattleID = Config().GetInt("MapID");
    // Needs the schedule that InitTimeInfo has just built.
    mState = CalcCurState(RefreshTimer::GetSyncTime(), false);
    // Set last: if a time in the configuration throws, the flag stays false and a later call of
    // Init tries again.
    FinishInit = true;
  });
}

bool CampBattleManager::IsBattleMap(int zoneID) {
  // Without FinishInit the comparison would run against a BattleID that is still 0.
  return FinishInit && BattleID == (zoneID == -1 ? MapManager::zoneID : zoneID);
}

bool CampBattleManager::CanEnterWorldMap(Ptr<Actor>) {
  // Worked out afresh, because mState is moved on only while the player is on the battle map, and
  // this question is also asked from elsewhere.
  const State state = CalcCurState(RefreshTimer::GetSyncTime(), false);
  if (state == State::Clean) return false;
  // While the celebrities are called, they alone may enter. In the later phases, the end included,
  // membership in a camp is enough.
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
  CurHallTime = times.hall;
  CurNormalTime = times.normal;
  CurRefreshTime = times.start;
  CurEndTime = times.end;
  // Begins the phase without storing it, so a caller that wants to keep it must assign the result
  // to mState.
  if (refreshUI && UI::IsPanelVisible<Panel_CampBattle>()) Begin(state);
  return state;
}

void CampBattleManager::CheckState(DateTime now) {
  const State next = s_schedule.Following(mState, now);
  if (next == mState) return;
  // BeginEnd may put itself off while the results are open. The assignment below still moves the
  // phase to End, and closing the results calls BeginEnd again.
  Begin(next);
  mState = next;
}

void CampBattleManager::Begin(State state) {
  switch (state) {
    case State::Clean: return;
    case State::NotifyHall: return BeginHall();
    case State::NotifyNormal: return BeginNormal();
    case State::Start: return BeginStart();
    case State::End: return BeginEnd();
  }
}

static void ShowBattleBoard(Panel_CampBattle::Layout layout) {
  UI::SetVisiblePanel<Panel_CampBattle>(true)->Init(layout);
}
void CampBattleManager::BeginHall() { ShowBattleBoard(Panel_CampBattle::Announced); }
void CampBattleManager::BeginNormal() { ShowBattleBoard(Panel_CampBattle::Announced); }
void CampBattleManager::BeginStart() { ShowBattleBoard(Panel_CampBattle::Running); }

static void ShowTheWinner() {
  ShowBattleBoard(Panel_CampBattle::Over);
  if (UI::IsPanelVisible<Panel_PlayerInfoSimple>()) UI::MadeHud()->LeaveDungeon->InitFindNPC(true);
}

void CampBattleManager::BeginEnd() {
  // The board must not come up over the results; their AfterClose calls this again.
  if (UI::IsPanelVisible<Panel_CampBattleRes>()) return;
  Reset();
  // UpdateLastWin tests for End, so the phase is set before it. LastWinner survives the Reset
  // above and can still be shown.
  mState = State::End;
  UpdateLastWin();
}

// The board may belong to the battle for honour by now.
void CampBattleManager::UpdateLastWin() {
  if (IsCampBattleMap() && mState == State::End && !HonorBattleManager::CanJoinBattle()) ShowTheWinner();
}
void ArrivalDone::CampBattle() { CampBattleManager::UpdateLastWin(); }

void CampBattleManager::Process() {
  if (!IsCampBattleMap()) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  CheckState(now);
  // A null mBattlePanel means the player has just arrived, so the rest runs once per visit, as
  // soon as there is an actor.
  if (mBattlePanel || !PLAYER::CurrentActor()) return;
  mBattlePanel = UI::SetVisiblePanel<Panel_CampBattle>(true);
  // The handler of the battle info sets the kills of both camps but not the player's own, so those
  // are cleared here.
  OwnKill = 0;
  NET::GAME_REQ::Request_CampBattleInfo();
  // The board has to be visible by now, or CalcCurState would skip the Begin that gives it its
  // layout.
  mState = CalcCurState(now, true);
  // The HUD may still show the state in which the player last left the field.
  if (auto hud = UI::Hud()) hud->LeaveDungeon->InitFindNPC(false);
  if (HonorBattleManager::CanJoinBattle()) HonorBattleManager::UpdateBattlePanel();  // the two battles may share a map
}
void ZoneFrame::CampBattles() {
  HonorBattleManager::Process();
  CampBattleManager::Process();
}

void CampBattleManager::AskAgain() {
  // Without a board there is nothing to bring up to date, and Process asks by itself on arrival.
  if (IsCampBattleMap() && mBattlePanel) NET::GAME_REQ::Request_CampBattleInfo();
}

void CampBattleManager::CountDownToWin(DateTime since) {
  // With 60 seconds configured, areas held since 12:00:00 win at 12:01:00.
  StopTime = since.AddSeconds(Config().GetInt("WinAfterAllDone"));
}

void CampBattleManager::Reset() {
  // StopTime, LastWinner and IsFamous are left alone here and go with Forget.
  Area = {};
  AllDone = FreedomKill = RoyalKill = OwnKill = 0;
}

void CampBattleManager::Forget() {
  // The schedule, the map and the phase stay, as Init returns at once after its first success and
  // wouldn't restore them.
  Reset();
  StopTime.reset();
  LastWinner = 0;
  IsFamous = false;
}

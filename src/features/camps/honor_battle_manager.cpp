/*
 * Keeps the honour battle's clock, scores and ranking for the whole client in static fields. Init
 * reads the timetable after login; from then on Process compares the server's time with four
 * moments and derives CurState from them. The server's messages write kills, ranks and results
 * into the fields, and the panels and the HUD draw from them, so values have to be stored before a
 * redraw is asked for. ChangeToNext plans the following battle once one is over, and Forget resets
 * the state when the character leaves.
 */
#include "features/camps/honor_battle_manager.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/camps/battle_entries.h"
#include "features/camps/camp.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_schedule.h"
#include "features/camps/panel_camp_battle.h"
#include "features/dungeons/dungeon_info.h"
#include "features/ranks/panel_ranks.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_honor_battle_info.h"
#include "login/server_manager.h"
#include "net/requests/camps.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"
#include "ui/wait.h"

bool HonorBattleManager::FinishInit = false;
HonorBattleManager::State HonorBattleManager::CurState = State::Clean;
DateTime HonorBattleManager::CleanTime, HonorBattleManager::CanInTime, HonorBattleManager::StartTime,
    HonorBattleManager::StopTime;
int HonorBattleManager::BattleID = 0;
List<HonorBattleManager::RankInfo> HonorBattleManager::RankInfos(3), HonorBattleManager::RankFreedom(3),
    HonorBattleManager::RankRoyal(3);
int HonorBattleManager::OwnKill = 0, HonorBattleManager::OwnDead = 0, HonorBattleManager::FreedomKill = 0,
    HonorBattleManager::RoyalKill = 0;
int HonorBattleManager::FreedomScore = 0, HonorBattleManager::RoyalScore = 0, HonorBattleManager::Winner = 0;
OrderedMap<std::string, HonorBattleManager::RankResInfo> HonorBattleManager::RankList;
HonorBattleManager::RankResInfo HonorBattleManager::RankOwnInfo;
int HonorBattleManager::TotalRankCnt = 0;
int HonorBattleManager::DeadPerScore = 0, HonorBattleManager::KillPerScore = 0;

static Row HonorConfig() { return DataListManager::inst.GetData("CampHonorBattleConfig", 1); }

// Adding 7 before the remainder keeps the result between 0 and 6: from Friday (5) to Wednesday (3)
// it is (3 - 5 + 7) % 7 = 5 days. The same weekday gives 0, so GetDay has to check whether today's
// battle is already over.
int HonorBattleManager::AddDeltaDay(DateTime now, int dayInWeek) { return (dayInWeek - now.DayOfWeek() + 7) % 7; }

// The next one of the week's first (0) or second (1) battles. A cell reads "3|20:00+6|20:00"; all times of a battle lie
// on the day of its start.
HonorBattleManager::Times HonorBattleManager::GetDay(int which, DateTime now) {
  // With which = 1 the cell above yields "6|20:00", then "6" and "20:00". The day is taken from
  // the StartTime column alone; the other columns give only a time of day.
  auto part = [&](const char* column) { return Split(Split(HonorConfig().Get(column), "+").at(which), "|"); };
  DateTime day = now.Date().AddDays(AddDeltaDay(now, ToInt(part("StartTime").at(0))));
  auto at = [&](const char* column) {
    const auto time = ParseOpenTime(part(column).at(1));
    return day.AddMinutes(time.Hour * 60 + time.Min);
  };
  // A running battle still counts as the next one; once its stop is reached, the day moves on by a
  // week. The lambda holds day by reference, so all the times returned below move with it.
  if (at("StopTime") <= now) day = day.AddDays(7);
  return {at("StartTime"), at("StopTime"), at("FirstNotifyTime"), at("SecondNotifyTime"), at("ThirdNotifyTime")};
}

void HonorBattleManager::MakeCurrent(const Times& times) {
  CleanTime = times.first;
  CanInTime = times.third;
  StartTime = times.start;
  StopTime = times.stop;
}

// A result may come late, when the next battle is already planned.
void HonorBattleManager::ChangeToNext() {
  const DateTime now = RefreshTimer::GetSyncTime();
  // A battle can end before its StopTime, and planning from now would then pick the same one
  // again. With a stop at 20:30 and a result at 20:25, Plan gets 20:30, at which GetDay counts
  // this battle as over.
  if (now >= StartTime) Plan(std::max(StopTime, now));
}

void HonorBattleManager::AddDays(int day) {
  for (DateTime* time : {&CleanTime, &CanInTime, &StartTime, &StopTime}) *time = time->AddDays(day);
}

void HonorBattleManager::Init() {
  if (FinishInit) return;
  Guarded("the times of the honour battle", [] {
    InitTime();
    for (auto* three : {&RankInfos, &RankFreedom, &RankRoyal}) *three = {{}, {}, {}};
    // Set last: if InitTime throws, it stays false, Process stays idle and a later Init tries
    // again.
    FinishInit = true;
  });
}

void HonorBattleManager::Forget() {
  // Stops Process until the next Init, which also refills the lists of the three best with empty
  // rows.
  FinishInit = false;
  CurState = State::Clean;
  MakeCurrent({});
  OwnKill = OwnDead = FreedomKill = RoyalKill = FreedomScore = RoyalScore = Winner = TotalRankCnt = 0;
  RankList.Clear();
  RankOwnInfo = {};
}
void CharacterEnd::HonorBattle() { HonorBattleManager::Forget(); }

// There is no battle on the server's opening day.
void HonorBattleManager::Plan(DateTime now) {
  const auto server = ServerManager::Instance().CurServer;
  // The search then starts at the next midnight. On a server opened on a Wednesday, a battle at
  // "3|20:00" is looked for from Thursday on and found six days later.
  if (const DateTime opening = server ? DateTime::Parse(server->OpenTime) : DateTime(); opening.Date() == now.Date())
    now = now.Date().AddDays(1);
  const Times first = GetDay(0, now), second = GetDay(1, now);
  MakeCurrent(first.start < second.start ? first : second);
}

void HonorBattleManager::InitTime() {
  Plan(RefreshTimer::GetSyncTime());
  DeadPerScore = HonorConfig().GetInt("DeadScore");
  KillPerScore = HonorConfig().GetInt("KillScore");
  BattleID = HonorConfig().GetInt("BattleID");
}

void HonorBattleManager::Process() {
  if (!FinishInit) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (now < CleanTime || now >= StopTime) {
    // The new times count from the next frame on; this frame still ends in End.
    if (now >= StopTime) ChangeToNext();
    CurState = State::End;
  } else if (now < CanInTime) {
    CurState = State::Clean;
  } else if (now < StartTime) {
    CurState = State::CanIn;
  } else if (std::exchange(CurState, State::Start) == State::CanIn) {
    // The exchange returns the state of the frame before, so this runs once, at the step from
    // CanIn to Start. Someone who logs in during a battle goes from Clean straight to Start and
    // gets no panel here.
    ShowEnterPanel();
  }
}

static bool IsNowBetween(DateTime from, DateTime to) {
  const DateTime now = RefreshTimer::GetSyncTime();
  return from <= now && now <= to;
}
// One may enter until the very end, thus also while the battle runs.
bool HonorBattleManager::CanIn() { return IsNowBetween(CanInTime, StopTime); }
bool HonorBattleManager::InBattleTime() { return IsNowBetween(StartTime, StopTime); }
bool HonorBattleManager::IsBattleMap(int zoneID) { return BattleID == (zoneID == -1 ? MapManager::zoneID : zoneID); }

bool HonorBattleManager::MapOpen() {
  const Row zone = DataListManager::inst.GetData("Zone", BattleID);
  const auto me = PLAYER::CurrentActorInfo();
  return zone && me && me->level >= zone.GetInt("mapLv");
}

int HonorBattleManager::OwnScore() {
  // Multiplied as double, since the products could overflow an int; Saturate then brings the sum
  // back to one. At 2 points a kill and 1 a death, 5 kills and 3 deaths make 13.
  return Saturate(static_cast<double>(OwnDead) * DeadPerScore + static_cast<double>(OwnKill) * KillPerScore);
}

void HonorBattleManager::SyncInfo(const std::string&, int ownKill, int ownDead, int royalKill, int freedomKill) {
  OwnKill = ownKill;
  OwnDead = ownDead;
  RoyalKill = royalKill;
  FreedomKill = freedomKill;
}

void HonorBattleManager::UpdatePlayerInfo(int score, const std::string& name, int camp, RankInfo& row) {
  row.Name = name;
  row.Score = score;
  row.Camp = AsCampType(camp);
}

void HonorBattleManager::UpdateRankInfo(const std::string& name, int score, int camp, int rank) {
  // Ranks count from 1 and the list from 0; a rank outside the list is dropped.
  if (rank >= 1 && rank <= RankInfos.Count()) UpdatePlayerInfo(score, name, camp, RankInfos[rank - 1]);
}

void HonorBattleManager::UpdateEndRankInfo(const std::string& name, int score, int camp, int rank) {
  if (!CampId::IsCamp(camp)) return;
  auto& best = camp == CampId::Freedom ? RankFreedom : RankRoyal;
  if (rank >= 1 && rank <= best.Count()) UpdatePlayerInfo(score, name, camp, best[rank - 1]);
}

// --- screens

void HonorBattleManager::ShowEnterPanel() {
  // Whoever is elsewhere is offered the way in; whoever already stands on the battle's map gets
  // the board switched to the fight instead.
  if (!PLAYER::IsInDungeon && MapOpen() && !IsBattleMap(-1)) {
    UI::GetPanel<Panel_CampBattleEntry>()->InitForHonor();
    UI::SetVisiblePanel<Panel_CampBattleEntry>(true);
  }
  if (InBattle()) UI::GetPanel<Panel_CampBattle>()->Init(Panel_CampBattle::HonorInBattle);
}

void HonorBattleManager::UpdateBattlePanel() {
  auto board = UI::SetVisiblePanel<Panel_CampBattle>(true);
  if (CurState == State::Start) board->Init(Panel_CampBattle::HonorInBattle);
  if (CurState == State::CanIn) board->Init(Panel_CampBattle::HonorCanIn);
  UpdateWidgetRank();
  UpdatePanelInfo();
}
void ArrivalDone::HonorBattle() {
  if (HonorBattleManager::CanJoinBattle()) HonorBattleManager::UpdateBattlePanel();
}

void HonorBattleManager::UpdateWidgetRank() {
  auto hud = UI::Hud();
  for (int i = 0; hud && i < RankInfos.Count(); ++i) hud->HonorBattle->UpdateSingleInfo(RankInfos[i], i + 1);
}

void HonorBattleManager::UpdatePanelInfo() {
  if (auto board = UI::GetPanelExist<Panel_CampBattle>()) board->Invalidate();
}

// --- the ranking

void HonorBattleManager::SendRank(int campType) {
  TotalRankCnt = 0;
  RankList.Clear();
  NET::GAME_REQ::Requset_HonorBattleRank(campType, 0);
}

void HonorBattleManager::GetRestRank(int campType) {
  constexpr int PerPage = 20;
  // Until the first page has come TotalRankCnt is 0, so nothing more is asked for.
  if (RankList.Count() >= TotalRankCnt) return;
  UI::Wait();
  // Pages count from 0: with 40 rows held, 40 / 20 asks for page 2, the third.
  NET::GAME_REQ::Requset_HonorBattleRank(campType, RankList.Count() / PerPage);
}

void HonorBattleManager::UpdateRankResInfo(const std::string& name, int score, int kill, int dead, int rank,
                                           const std::string& hud, const std::string& faceUrl, RankResInfo& row) {
  // This is the order of the struct, not of the parameters; the numbers are all int, so a swap
  // would still compile.
  row = {name, rank, kill, dead, score, hud, faceUrl};
}

void HonorBattleManager::OnRecRank() {
  if (auto board = UI::GetPanelExist<Panel_Ranks>()) board->Refresh();
}

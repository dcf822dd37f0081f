#include "features/camps/honor_battle_manager.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/camps/battle_entries.h"
#include "features/camps/camp_schedule.h"
#include "features/camps/panel_camp_battle.h"
#include "features/dungeons/dungeon_info.h"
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
List<HonorBattleManager::RankInfo> HonorBattleManager::RankInfos, HonorBattleManager::RankFreedom,
    HonorBattleManager::RankRoyal;
int HonorBattleManager::OwnKill = 0, HonorBattleManager::OwnDead = 0, HonorBattleManager::FreedomKill = 0,
    HonorBattleManager::RoyalKill = 0;
int HonorBattleManager::FreedomScore = 0, HonorBattleManager::RoyalScore = 0, HonorBattleManager::Winner = 0;
OrderedMap<std::string, HonorBattleManager::RankResInfo> HonorBattleManager::RankList;
HonorBattleManager::RankResInfo HonorBattleManager::RankOwnInfo;
int HonorBattleManager::TotalRankCnt = 0;

namespace {

Row HonorConfig() { return DataListManager::inst.GetData("CampHonorBattleConfig", 1); }

struct HonorTimes {
  DateTime clean, canIn, start, stop;
};
HonorTimes s_secondBattle;

// The next one of the week's first (0) or second (1) battles. A cell reads "3|20:00+6|20:00", with Monday as 1; all
// times of a battle lie on the day of its start.
HonorTimes NextHonorBattle(int which, DateTime now) {
  auto part = [&](const char* column) { return Split(Split(HonorConfig().Get(column), "+").at(which), "|"); };
  const int daysAhead = (ToInt(part("StartTime").at(0)) - now.DayOfWeek() + 7) % 7;
  DateTime day = now.Date().AddDays(daysAhead);
  auto at = [&](const char* column) {
    const auto time = ParseOpenTime(part(column).at(1));
    return day.AddMinutes(time.Hour * 60 + time.Min);
  };
  if (at("StopTime") <= now) day = day.AddDays(7);
  return {at("FirstNotifyTime"), at("ThirdNotifyTime"), at("StartTime"), at("StopTime")};
}

void MakeCurrent(const HonorTimes& times) {
  HonorBattleManager::CleanTime = times.clean;
  HonorBattleManager::CanInTime = times.canIn;
  HonorBattleManager::StartTime = times.start;
  HonorBattleManager::StopTime = times.stop;
}

}  // namespace

void HonorBattleManager::Init() {
  if (FinishInit) return;
  Guarded("the times of the honour battle", [] {
    InitTime();
    for (auto* three : {&RankInfos, &RankFreedom, &RankRoyal}) *three = {{}, {}, {}};
    FinishInit = true;
  });
}
void CharacterEnd::HonorBattle() { HonorBattleManager::FinishInit = false; }

void HonorBattleManager::InitTime() {
  const DateTime now = RefreshTimer::GetSyncTime();
  HonorTimes first = NextHonorBattle(0, now), second = NextHonorBattle(1, now);

  // There is none on the day on which the server opens.
  const auto server = ServerManager::Instance().CurServer;
  const DateTime opening = server ? DateTime::Parse(server->OpenTime).Date() : DateTime();
  if (first.start.Date() == opening) first.start = first.start.AddDays(7);
  else if (second.start.Date() == opening) second.start = second.start.AddDays(7);

  s_secondBattle = second;
  MakeCurrent(first.start < second.start && now <= first.stop ? first : second);
  BattleID = HonorConfig().GetInt("BattleID");
}

void HonorBattleManager::Process() {
  if (!FinishInit) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (now < CleanTime || now >= StopTime) {
    if (now >= StopTime && StartTime.Day() == now.Day()) MakeCurrent(s_secondBattle);
    CurState = State::End;
  } else if (now < CanInTime) {
    CurState = State::Clean;
  } else if (now < StartTime) {
    CurState = State::CanIn;
  } else if (std::exchange(CurState, State::Start) == State::CanIn) {
    ShowEnterPanel();
  }
}

static bool IsNowBetween(DateTime from, DateTime to) {
  const DateTime now = RefreshTimer::GetSyncTime();
  return from <= now && now <= to;
}
bool HonorBattleManager::CanIn() { return IsNowBetween(CanInTime, StopTime); }
bool HonorBattleManager::InBattleTime() { return IsNowBetween(StartTime, StopTime); }
bool HonorBattleManager::IsBattleMap(int zoneID) { return BattleID == (zoneID == -1 ? MapManager::zoneID : zoneID); }

bool HonorBattleManager::MapOpen() {
  const Row zone = DataListManager::inst.GetData("Zone", BattleID);
  const auto me = PLAYER::CurrentActorInfo();
  return zone && me && me->level >= zone.GetInt("mapLv");
}

int HonorBattleManager::OwnScore() {
  return OwnDead * HonorConfig().GetInt("DeadScore") + OwnKill * HonorConfig().GetInt("KillScore");
}

// --- screens

void HonorBattleManager::ShowEnterPanel() {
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
  board->Invalidate();
}
void ArrivalDone::HonorBattle() {
  if (HonorBattleManager::CanJoinBattle()) HonorBattleManager::UpdateBattlePanel();
}

void HonorBattleManager::UpdateWidgetRank() {
  auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>();
  for (int i = 0; hud && i < RankInfos.Count(); ++i) hud->HonorBattle->UpdateSingleInfo(RankInfos[i], i + 1);
}

// --- the ranking

void HonorBattleManager::SendRank(int campType) {
  TotalRankCnt = 0;
  RankList.Clear();
  NET::GAME_REQ::Requset_HonorBattleRank(campType, 0);
}

void HonorBattleManager::GetRestRank(int campType) {
  constexpr int PerPage = 20;
  if (RankList.Count() >= TotalRankCnt) return;
  UI::Wait();
  NET::GAME_REQ::Requset_HonorBattleRank(campType, RankList.Count() / PerPage);
}

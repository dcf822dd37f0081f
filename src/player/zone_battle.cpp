/*
 * Works out from the server's clock and the tables when the battle between servers is open, who
 * may enter and what the list of activities shows; it also queues the battle's announcements and
 * guards the arena. GetBattleTimeData is the core: CanEnterZoneBattle and ZoneBattleOpenTime both
 * build on the slot and the start it returns.
 */
#include "player/zone_battle.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "login/server_manager.h"
#include "net/requests/arena.h"
#include "notify/notice_manager.h"
#include "notify/notice_panels.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace PLAYER {

Util::CampType campType = Util::CampType::None;

namespace {

constexpr int none = -1;

Row Config() { return DataListManager::inst.GetData("BattleConfig", 1); }

std::optional<DateTime> FirstBattleDay() {
  auto server = ServerManager::Instance().CurServer;
  DateTime opened;
  // Without a server, its settings or a readable opening time there is no first day, and the
  // callers treat that as no battle.
  if (!server || !Config() || !DateTime::TryParse(server->OpenTime, opened)) return {};
  // Date() drops the hour: a server opened on the 3rd at 15:00 with a StartBattleDay of 7 has its
  // first battle day on the 10th, from midnight.
  return opened.Date() + TimeSpan::FromDays(Config().GetInt("StartBattleDay"));
}

std::string Clock(DateTime time) { return Format("{0:HH:mm}", time); }

// Shows an announcement like those from the server. Returns false if it can't be shown now.
bool Announce(int id) {
  auto& notices = NoticeManager::Inst();
  // A notice that is already showing or waiting counts as done, so it isn't queued twice.
  if (UI::IsPanelVisible<Panel_NoticeAbove>() || notices.HasAnnounce(id)) return true;
  Row row = DataListManager::inst.GetData("Announce", id);
  NoticeInfo notice{.type = id, .text = row.GetString("dec")};
  if (!notices.GetContentMsg(notice, {std::to_string(Config().GetInt("MapId"))})) return false;
  bool above = row.GetInt("type") == static_cast<int>(NoticeInfo::PosType::Above);
  if (above) notice.speed = row.GetFloat("speed");
  else notice.duration = row.GetFloat("casting_time");
  notice.pos = above ? NoticeInfo::PosType::Above : NoticeInfo::PosType::Below;
  (above ? notices.AboveQue : notices.BelowQue).push_back(std::move(notice));
  UI::MadePanel(above ? "Panel_NoticeAbove" : "Panel_NoticeBelow")->SetVisible(true);
  return true;
}

}  // namespace

int GetBattleTimeData(DateTime& start) {
  const DateTime now = RefreshTimer::GetSyncTime();
  start = now;
  int open = none;
  auto slots = DataListManager::inst.GetDataList("BattleTime");
  if (!slots) return none;
  // Needs the slots in order of their start, as it stops at the first one still to come. With
  // slots 10:00 to 11:00 and 20:00 to 21:00, 10:30 gives the first slot and 10:00; 12:00 gives −1
  // and 20:00; 22:00 gives −1 and the present time.
  for (Row slot : *slots) {
    DateTime begin = RefreshTimer::ParseMoment(slot.Get("Start"));
    if (now < begin) {
      if (open == none) start = begin;
      break;
    }
    if (now > RefreshTimer::ParseMoment(slot.Get("End"))) continue;
    open = slot.ID();
    start = begin;
  }
  return open;
}

bool CanEnterZoneBattle() {
  DateTime start;
  int slot = GetBattleTimeData(start);
  auto server = ServerManager::Instance().CurServer;
  auto servers = DataListManager::inst.GetDataList("BattleMapList");
  if (slot == none || !server || !servers) return false;
  for (Row row : *servers)
    if (row.GetInt("time") == slot && row.GetInt("zoneId") == server->RealID) return true;
  return false;
}

std::optional<std::string> ZoneBattleOpenTime() {
  auto first = FirstBattleDay();
  if (!first) return {};
  const DateTime now = RefreshTimer::GetSyncTime();
  // Counts whole calendar days: on the 8th at 15:00, a first day on the 10th is 2 days away.
  if (now < *first)
    return std::to_string(static_cast<int>((*first - now.Date()).TotalDays())) + TEXT::LABEL("ZoneBattleOpen");
  DateTime start;
  if (GetBattleTimeData(start) != none) return {};
  if (start > RefreshTimer::GetSyncTime()) return Clock(start);  // it is in the past if no battle is left today
  auto slots = DataListManager::inst.GetDataList("BattleTime");  // over for today: the first one of tomorrow
  if (!slots || slots->Count() == 0) return {};
  // Just hours and minutes are shown, so the date of the parsed moment doesn't matter.
  return Clock(RefreshTimer::ParseMoment(slots->GetByIndex(0).Get("Start")));
}

bool ZoneBattleDay() {
  constexpr int activity = 10;
  Row row = DataListManager::inst.GetData("Activity", activity);
  auto info = CurrentActorInfo();
  auto first = FirstBattleDay();
  return row && info && info->level >= row.GetInt("OpenLevel") && first && RefreshTimer::GetSyncTime() >= *first;
}

void CheckBattleAnnounce() {
  if (!ZoneBattleDay()) return;
  const auto second = [](TimeSpan time) { return static_cast<int>(time.TotalSeconds()); };
  const int now = second(RefreshTimer::GetSyncTime().TimeOfDay());
  // Times are compared to the second, so an entry is met only if a call falls into its very
  // second: 19:55:00 is second 71700 of the day. An announcement that can't be shown also ends the
  // round for the entries after it.
  for (auto& [time, id] : TEXT::ParseIdNum(Config().Get("AnnounceTime"), '|', '-'))
    if (second(TimeSpan::Parse(time)) == now && !Announce(ToInt(id))) return;
}

bool IsJJCOpen() { return Verification::Verify(LIMIT::Arena); }
void CheckEnableJJC() {
  if (!IsJJCOpen()) return;
  NET::GAME_REQ::Request_OpenArenaPanel();
  UI::Wait();
}

}  // namespace PLAYER

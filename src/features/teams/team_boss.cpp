/*
 * Plans the team boss's day and leads the HUD through waiting, countdown and stay.
 * StartTeamBossFreshTimer reads times and durations from the configuration; RefreshTeamBoss then
 * asks PlanTeamBoss which step holds now and starts its routine under the key "TeamBoss". Each of
 * these routines plans anew at its end, which keeps the cycle going. CheckShowWorldBoss and
 * GetWorldBossOpenTime make a plan of their own and leave the running routine alone.
 */
#include "features/teams/team_boss.h"

#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "base/clock.h"
#include "base/number.h"
#include "base/text.h"
#include "config/rows.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/family/family_party.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/welfare/welfare.h"
#include "hud/panel_player_info_simple.h"
#include "player/player.h"
#include "ui/ui.h"

namespace GameManager {

std::vector<std::string> bossRefreshTime;
TimeSpan refreshDeltaTime, teamBossHideTime;
DateTime nextRefreshTime, showTeamBossTime;

// "20:30" as a time of the day.
static TimeSpan TimeOf(const std::string& text) {
  auto parts = Split(text, ":");
  // "20:30" gives 20 * 60 + 30 = 1230 minutes. A text without a colon counts as full hours, so
  // "20" gives 1200.
  return TimeSpan::FromMinutes(ToInt(parts[0]) * 60 + (parts.size() > 1 ? ToInt(parts[1]) : 0));
}

// Works from its arguments alone. With times 12:00 and 20:00, a countdown of 10 minutes and a stay
// of 30, 12:10 gives Present with 20 minutes left, 15:00 gives Wait for 4 hours 50 minutes, and
// 19:55 gives Countdown. The times have to rise, since the loop stops at the first one still to
// come.
BossPlan PlanTeamBoss(const std::vector<std::string>& times, DateTime now, TimeSpan countdown, TimeSpan present) {
  if (times.empty()) return {};
  const DateTime today = now.Date();
  // Yesterday's last and tomorrow's first time cover the ends of the day: at 00:05 a boss that
  // came at 23:50 has been there for 15 minutes.
  DateTime last = today.AddDays(-1) + TimeOf(times.back()), next = today.AddDays(1) + TimeOf(times.front());
  for (const std::string& text : times) {
    // A time equal to now counts as past, so the stay begins at that very moment.
    const DateTime comes = today + TimeOf(text);
    if (comes > now) {
      next = comes;
      break;
    }
    last = comes;
  }
  const TimeSpan left = next - now, since = now - last;
  // The stay is tested first, so it wins when the next countdown would already be running.
  if (since < present) return {BossPlan::Present, present - since, next};
  if (left <= countdown) return {BossPlan::Countdown, {}, next};
  return {BossPlan::Wait, left - countdown, next};
}

namespace {
double Now() { return Clock::Current().Seconds(); }
Wait RealSeconds(double seconds) {
  // The end is fixed once, when the wait is made. Zero or negative seconds are over at the first
  // test.
  return Until([end = Now() + seconds] { return Now() >= end; });
}
Wait HudShown() {
  return Until([] { return UI::IsPanelVisible<Panel_PlayerInfoSimple>(); });
}
Wait PlayerThere() {
  return Until([] { return bool(PLAYER::CurrentActor()); });
}

// Waits for the countdown, then shows it. A new plan follows during the boss's stay.
Routine DoTeamBossTimer(TimeSpan ts) {
  co_await RealSeconds(ts.TotalSeconds());
  showTeamBossTime = RefreshTimer::GetSyncTime();
  if (!PLAYER::IsInDungeon) {
    double start = Now();
    co_await HudShown();
    // The time spent waiting for the HUD comes off the countdown: 600 seconds and a HUD after 15
    // leave 585. It doesn't go below zero.
    TimeSpan left = refreshDeltaTime - TimeSpan::FromSeconds(Now() - start);
    UI::MadeHud()->ShowWorldBoss(true, false, std::max(left, TimeSpan()));
  }
  co_await RealSeconds(teamBossHideTime.TotalSeconds());
  RefreshTeamBoss();
}

// The player came in the middle of the countdown.
Routine DoWaitLogin(DateTime nextTime) {
  showTeamBossTime = RefreshTimer::GetSyncTime();
  co_await PlayerThere();
  co_await HudShown();
  // Taken after both waits, so that the time they took is already off. If the boss's time has
  // passed meanwhile, one second is shown in place of a negative span.
  TimeSpan span = nextTime - RefreshTimer::GetSyncTime();
  if (span.ticks < 0) span = TimeSpan::FromSeconds(1);
  UI::MadeHud()->ShowWorldBoss(true, false, span);
  showTeamBossTime = RefreshTimer::GetSyncTime();
  co_await RealSeconds(teamBossHideTime.TotalSeconds());
  RefreshTeamBoss();
  CampManager::ShowBuildGem();
}

// The boss stays for that long.
Routine DoShowTeamBoss(TimeSpan ts) {
  double start = Now();
  co_await PlayerThere();
  TimeSpan left = ts - TimeSpan::FromSeconds(Now() - start);
  // In a dungeon the HUD is not told, but the wait below still runs, so the next plan comes on
  // time.
  if (!PLAYER::IsInDungeon) UI::MadeHud()->ShowWorldBoss(false, true, left);
  showTeamBossTime = RefreshTimer::GetSyncTime();
  co_await RealSeconds(left.TotalSeconds());
  RefreshTeamBoss();
}

Routine DoShowWorldBossRes() {
  co_await PlayerThere();
  TeamBoss::ShowResult();
}
}  // namespace

void StartTeamBossFreshTimer(std::string_view now) {
  Row config = ConstConfig();
  refreshDeltaTime = TimeSpan::Parse(config.Get("TeamBossWaitTime"));
  teamBossHideTime = TimeSpan::Parse(config.Get("TeamBossHideTime"));
  // An empty piece, as a trailing "|" would leave, is no time of the day and would spoil the
  // plan's order.
  bossRefreshTime = Split(config.Get("TeamBossRefreshTime"), "|", EmptyParts::Drop);
  SetLoginTime(DateTime::Parse(now));
  PLAYER::CheckZeroOclock();
  // Comes after the settings above, because the plan is made from them.
  RefreshTeamBoss();
  StartFamilyParty();
}

static BossPlan PlanForNow() {
  return PlanTeamBoss(bossRefreshTime, RefreshTimer::GetSyncTime(), refreshDeltaTime, teamBossHideTime);
}

void RefreshTeamBoss() {
  const BossPlan plan = PlanForNow();
  nextRefreshTime = plan.next;
  Host().Stop("TeamBoss");  // a new plan replaces the one that runs
  switch (plan.step) {
    case BossPlan::Wait: Host().Start("TeamBoss", DoTeamBossTimer(plan.span)); break;
    case BossPlan::Countdown: Host().Start("TeamBoss", DoWaitLogin(plan.next)); break;
    case BossPlan::Present: Host().Start("TeamBoss", DoShowTeamBoss(plan.span)); break;
    case BossPlan::Nothing: break;
  }
}

void CheckShowWorldBoss() {
  const BossPlan plan = PlanForNow();
  // A Countdown plan carries no span, so the time left is worked out from next.
  if (plan.step == BossPlan::Countdown)
    UI::MadeHud()->ShowWorldBoss(false, false, plan.next - RefreshTimer::GetSyncTime());
  else if (plan.step == BossPlan::Present) UI::MadeHud()->ShowWorldBoss(false, true, plan.span);
  else UI::MadeHud()->HideWorldBoss();
}

void ShowWorldBossRes() { Host().Start(DoShowWorldBossRes()); }

std::string GetWorldBossOpenTime() {
  const BossPlan plan = PlanForNow();
  // Without any times next is empty, and the text is too.
  return plan.step == BossPlan::Present || !plan.next ? "" : plan.next.ToString("HH : mm");
}

}  // namespace GameManager

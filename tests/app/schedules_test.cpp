/*
 * Checks features that follow a timetable: the team boss, the family party, the holiday, and
 * queued messages and invitations. Most tests load a small table, move the game's time with Sync
 * to a chosen second and ask for the state there. Most moments lie right at a limit, since the
 * features differ in whether the limit itself still counts. The boss plan is a plain calculation
 * that takes the time as an argument.
 */
#include "app/game_manager.h"
#include "app/popups.h"
#include "app/refresh_timer.h"
#include "base/clock.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/family/family_party.h"
#include "features/teams/team_boss.h"
#include "features/welfare/holiday.h"
#include "world.h"

using namespace GameManager;

static void Table(const std::string& text) { DataListManager::inst.Parse("", text); }

TEST(TeamBoss, WaitsCountsDownAndAppearsOnSchedule) {
  const std::vector<std::string> hourly = {"0:00", "19:00", "20:00", "21:00"};
  auto minutes = [](double m) { return TimeSpan::FromMinutes(m); };
  // The boss is announced 5 minutes ahead and stays for 30. At 19:40 the wait lasts until 19:55,
  // so 15 minutes; at 20:00:30 it stays another 29.5. After the last time of the day the next is
  // 0:00 tomorrow: from 21:30 to 23:55 makes 145 minutes. The dates also cross the end of a leap
  // February.
  struct {
    const char* now;
    BossPlan::Step step;
    double minutes;  // of the plan's span
    const char* next;
  } cases[] = {
      {"2020-02-28 19:40:00", BossPlan::Wait, 15, "2020-02-28 20:00:00"},
      {"2020-02-28 19:55:00", BossPlan::Countdown, 0, "2020-02-28 20:00:00"},
      {"2020-02-28 19:57:00", BossPlan::Countdown, 0, "2020-02-28 20:00:00"},
      {"2020-02-28 20:00:30", BossPlan::Present, 29.5, "2020-02-28 21:00:00"},
      {"2020-02-28 20:30:00", BossPlan::Wait, 25, "2020-02-28 21:00:00"},
      {"2020-02-28 21:10:00", BossPlan::Present, 20, "2020-02-29 00:00:00"},  // the last one of the day stays as long
      {"2020-02-28 21:30:00", BossPlan::Wait, 145, "2020-02-29 00:00:00"},
      {"2020-02-29 23:58:00", BossPlan::Countdown, 0, "2020-03-01 00:00:00"},
  };
  for (auto& c : cases) {
    BossPlan plan = PlanTeamBoss(hourly, DateTime::Parse(c.now), minutes(5), minutes(30));
    EXPECT_EQ(plan.step, c.step) << c.now;
    EXPECT_EQ(plan.span, minutes(c.minutes)) << c.now;
    EXPECT_EQ(plan.next.ToString(), c.next) << c.now;
  }
  // The boss of 23:45 stays until 00:15, so yesterday's last one is still there at 00:10.
  EXPECT_EQ(PlanTeamBoss({"12:00", "23:45"}, DateTime::Parse("2020-02-28 00:10:00"), minutes(5), minutes(30)).step,
            BossPlan::Present);
  EXPECT_EQ(PlanTeamBoss({}, DateTime::Now(), minutes(5), minutes(30)).step, BossPlan::Nothing);
}

TEST(TeamBoss, ShowsItsNextOpeningTime) {
  ManualClock clock;
  Clock::Use(&clock);
  bossRefreshTime = {"20:30", "21:30"};
  // With 40 minutes the first boss fills 20:30 to 21:10, when the text is empty. At 21:10 exactly
  // the next time shows, and from 22:10 on it is tomorrow's first.
  teamBossHideTime = TimeSpan::FromMinutes(40);
  auto at = [](const char* now) {
    RefreshTimer::Sync(now, now);
    return GetWorldBossOpenTime();
  };
  EXPECT_EQ(at("2020-01-01 20:10:00"), "20 : 30");
  EXPECT_EQ(at("2020-01-01 21:09:59"), "");
  EXPECT_EQ(at("2020-01-01 21:10:00"), "21 : 30");
  EXPECT_EQ(at("2020-01-01 22:10:00"), "20 : 30");
  SetLoginTime(DateTime(2020, 1, 1));
  clock.Advance(5);
  // The result is one second ahead of the login time plus the time passed: 0 + 5 + 1 = 6.
  EXPECT_EQ(GetNow(), DateTime(2020, 1, 1, 0, 0, 6));
}

TEST(FamilyParty, FollowsItsWeeklySchedule) {
  ManualClock clock;
  Clock::Use(&clock);
  // Each start is a weekday and a time, joined by "+"; 0 is Sunday and 3 is Wednesday. The
  // duration is in minutes.
  Table(
      "<idspace id='FamilyBarConfig'><r id='1' StartTime='0|20:30+3|9:05' Duration='10' UpdatePeriod='5'/></idspace>");
  Table(
      "<idspace id='StringLabel'><r id='1' name='EveryWeek' chs='{0} {1}:{2}'/><r id='2' name='Seven' chs='Sun'/>"
      "<r id='3' name='Three' chs='Wed'/></idspace>");
  Table("<idspace id='StringMessage'><r id='1' name='FamilyPartyStartTime' chs='Next: {0}'/></idspace>");
  TEXT::BindTable();
  // Before the party is started there is no schedule to show.
  EXPECT_EQ(GetFamilyPartyStartTime(), "");
  StartFamilyParty();
  auto at = [](const char* now) { RefreshTimer::Sync(now, now); };
  at("2020-01-01 09:05:00");  // a Wednesday
  EXPECT_TRUE(CheckFamilyParty());
  EXPECT_TRUE(CanJoinFamilyParty());
  // While a party runs, the text already names the one after it.
  EXPECT_EQ(GetFamilyPartyStartTime(), "Next: Sun 20:30");
  // The two checks end differently: at 09:15:00 the party is over, but joining is refused only a
  // second later.
  at("2020-01-01 09:15:00");
  EXPECT_FALSE(CheckFamilyParty());
  EXPECT_TRUE(CanJoinFamilyParty());
  at("2020-01-01 09:15:01");
  EXPECT_FALSE(CanJoinFamilyParty());
  at("2020-01-05 20:29:59");
  EXPECT_EQ(GetFamilyPartyStartTime(), "Next: Sun 20:30");
  // At its own starting second a party no longer counts as the next one.
  at("2020-01-05 20:30:00");
  EXPECT_EQ(GetFamilyPartyStartTime(), "Next: Wed 9:05");
}

TEST(Holiday, HasItsDatesAndMounts) {
  ManualClock clock;
  Clock::Use(&clock);
  Table(
      "<idspace id='WelfareConfig'><r id='1' ChristmasStart='2020-12-20 00:00:00' ChristmasEnd='2020-12-30 00:00:00' "
      "HolidayMount='701|0702'/></idspace>");
  auto at = [](const char* now) {
    RefreshTimer::Sync(now, now);
    return ChristmasActivityCheck();
  };
  // Both limits are excluded: the holiday begins a second after its start and is over at its end.
  EXPECT_FALSE(at("2020-12-20 00:00:00"));
  EXPECT_TRUE(at("2020-12-20 00:00:01"));
  EXPECT_FALSE(at("2020-12-30 00:00:00"));
  EXPECT_TRUE(IsHolidayMount(701));
  // The list holds "0702", and the leading zero keeps it from matching 702.
  EXPECT_FALSE(IsHolidayMount(702));
  Row row = DataListManager::inst.GetData("WelfareConfig", 1);
  EXPECT_EQ(GetFirstHolidayMountID(row), 701);
  // An empty row has no mounts, which is reported as -1.
  EXPECT_EQ(GetFirstHolidayMountID({}), -1);
}

TEST(PopUps, GainsComeOneAfterAnother) {
  World world;
  world.PrepareScreens();
  world.Table("<idspace id='StringMessage'><r id='1' name='GetCoin' chs='{0} x{1}'/></idspace>");
  TEXT::BindTable();
  DoMsg({{"Gold", "5"}, {"Wine", "1"}});
  // Looks the panel up on each call, because the second message comes in a panel of its own.
  auto toast = [&] { return world.ui["Panel_DungeonToast(Clone)"]; };
  EXPECT_EQ(toast()["Label_Description"].Text(), "Gold x5");
  // Still the first message after 0.9 seconds; at 1.4 the second has taken over.
  world.Run(0.9f);
  EXPECT_EQ(toast()["Label_Description"].Text(), "Gold x5");
  world.Run(0.5f);  // the first one has gone
  EXPECT_EQ(toast()["Label_Description"].Text(), "Wine x1");
}

TEST(PopUps, InvitationsHaveToWait) {
  World world;
  // Delta is in seconds: 2.9 is too early and 3.1 is late enough.
  world.Table("<idspace id='ChatConfig'><r id='15' Delta='3'/></idspace>");
  InviteTimer();
  world.Run(2.9f);
  EXPECT_FALSE(CanInvite);
  world.Run(0.2f);
  EXPECT_TRUE(CanInvite);
}

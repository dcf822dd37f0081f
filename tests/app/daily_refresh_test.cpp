/*
 * Checks which counters are reset when a time of day from the timing table has passed, and how
 * stamina grows back. Sync supplies the last and the current moment, a refresh compares them with
 * the table, and the result is read from the currencies. A manual clock makes time move by exact
 * amounts. The end of the file covers change listeners and the fixed currency numbers.
 */
#include "app/refresh_timer.h"
#include "base/clock.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "player/currencies.h"
#include "player/player_world.h"

using C = CurrenciesType;
using RefreshTimer::RefreshType;

struct DailyRefresh : testing::Test {
  ManualClock clock;
  Currencies currencies;
  DailyRefresh() {
    Clock::Use(&clock);
    Timings("Timing1='05:00'");
    DataListManager::inst.Parse("", "<idspace id='ConstConfig'><r id='1' TowerRewardCount='4'/></idspace>");
  }
  // Both rows get the same cells, so gold purchases and the tower share their times.
  void Timings(const char* cells) {
    DataListManager::inst.Parse("", Format("<idspace id='RefershTiming'><r name='Gold_Purchanse_Refresh' {0}/>"
                                           "<r name='TowerCount_Refresh' {0}/></idspace>",
                                           cells));
  }
  // Whether purchases of gold are reset between these two moments.
  bool Due(const char* last, const char* now) {
    RefreshTimer::Sync(last, now);
    // A used count of 3 goes in first, so a 0 afterwards can come only from the refresh.
    currencies.Set(C::CoinBuyFreq, 3);
    RefreshTimer::RefreshRestTime(RefreshType::REFRESH_GOLD, currencies);
    return currencies.Get(C::CoinBuyFreq) == 0;
  }
};

TEST_F(DailyRefresh, IsDueWhenItsTimeHasPassed) {
  // The time itself counts for now but not for last: 05:00:00 as now is due, as last it is done
  // already. From 04:00 to 03:00 the next day is due because 05:00 of the first day lies between.
  // In the final two cases last is ahead of now: an hour ahead on the same day is not due, a later
  // date is.
  struct {
    const char *last, *now;
    bool due;
  } cases[] = {
      {"2020-01-01 04:00:00", "2020-01-02 03:00:00", true},  {"2020-01-01 06:00:00", "2020-01-02 04:59:00", false},
      {"2020-01-01 06:00:00", "2020-01-02 05:00:00", true},  {"2020-01-02 05:00:00", "2020-01-02 06:00:00", false},
      {"2020-01-02 04:00:00", "2020-01-02 05:00:00", true},  {"2020-01-01 06:00:00", "2020-01-03 04:00:00", true},
      {"2020-01-02 07:00:00", "2020-01-02 06:00:00", false}, {"2020-01-03 01:00:00", "2020-01-02 06:00:00", true},
  };
  for (auto& c : cases) EXPECT_EQ(Due(c.last, c.now), c.due) << c.last << " … " << c.now;
}

TEST_F(DailyRefresh, HappensOnceAtEachTime) {
  Timings("Timing1='05:00' Timing2='12:00'");
  // Both 05:00 and 12:00 lie in this span, yet one refresh settles them, so the 3 stored next
  // survives a second call.
  EXPECT_TRUE(Due("2020-01-02 04:00:00", "2020-01-02 13:00:00"));
  currencies.Set(C::CoinBuyFreq, 3);
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_GOLD, currencies);
  EXPECT_EQ(currencies.Get(C::CoinBuyFreq), 3);
  // Sixteen hours after 13:00 it is 05:00 the next day, which makes the refresh due again.
  clock.Advance(16 * 3600);
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_GOLD, currencies);
  EXPECT_EQ(currencies.Get(C::CoinBuyFreq), 0);
}

TEST_F(DailyRefresh, ValuesFromTheTables) {
  // No purchase count is stored here, and refreshing must not create one. The tower count, in
  // contrast, is filled from TowerRewardCount.
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_GOLD, currencies);
  EXPECT_FALSE(currencies.ContainKey(C::CoinBuyFreq));
  RefreshTimer::RefreshRestTime(RefreshType::TowerCount, currencies);
  EXPECT_EQ(currencies.Get(C::TowerDungeonCount), 4);
  // These two pass if nothing is thrown, even for a number outside the named types.
  RefreshTimer::RefreshRestTime(RefreshType::MonthCard, currencies);
  RefreshTimer::RefreshRestTime(static_cast<RefreshType>(77), currencies);
}

// After a lost connection the game's clock jumps over the moment. What was due until then is done all the same.
TEST(NewDay, ComesEvenIfTheClockJumpsPastIt) {
  PlayerWorld world;
  world.Table("<idspace id='RefershTiming'><r name='Gold_Purchanse_Refresh' Timing1='05:00'/></idspace>");
  // No refresh is called here, so the reset has to come out of Sync itself.
  const auto boughtAt = [&](const char* now) {
    RefreshTimer::Sync(now, now);
    return world.info->currencies.Get(C::CoinBuyFreq);
  };
  world.Hold(C::CoinBuyFreq, 0);
  // Sets a known starting moment before the 3 is stored, so that anything due earlier cannot clear
  // it.
  boughtAt("2026-03-01 04:59:58");
  world.Hold(C::CoinBuyFreq, 3);
  EXPECT_EQ(boughtAt("2026-03-01 04:59:59"), 3);
  EXPECT_EQ(boughtAt("2026-03-01 05:00:00"), 0);
  world.Hold(C::CoinBuyFreq, 1);
  EXPECT_EQ(boughtAt("2026-03-01 05:00:01"), 1);
}

TEST_F(DailyRefresh, StaminaComesBack) {
  DataListManager::inst.Parse("",
                              "<idspace id='RecoveryConfig'><r name='Physical_Ceiling' RecValue='100'/>"
                              "<r name='Physical_RecoverTime' RecValue='300'/>"
                              "<r name='Physical_Recover' RecValue='5'/></idspace>");
  RefreshTimer::Sync("2020-01-02 05:00:00", "2020-01-02 05:00:00");
  // The amount is set anew on each call; only the elapsed time carries over from one check to the
  // next.
  auto after = [&](double seconds, int have) {
    clock.Advance(seconds);
    currencies.Set(C::Physical, have);
    RefreshTimer::AutoRecoverPhy(currencies);
    return currencies.Get(C::Physical);
  };
  // Exactly 300 seconds are not enough, the 301st brings the 5 points, and the count then starts
  // again. 98 + 5 stops at the ceiling of 100, while 120 is left as it is.
  EXPECT_EQ(after(300, 50), 50);
  EXPECT_EQ(after(1, 50), 55);
  EXPECT_EQ(after(1, 55), 55);
  EXPECT_EQ(after(301, 98), 100);
  EXPECT_EQ(after(301, 120), 120);
  EXPECT_EQ(after(0, 99), 100);  // the time at the ceiling counts
}

TEST(Currencies, ListenersHearEveryStore) {
  Currencies currencies;
  struct Screen : Tracked {
    int heard = 0;
    void Show() { ++heard; }
  } screen;
  EXPECT_THROW(currencies.Get(C::GOLD), MissingValue);
  // Key 3 and C::GOLD are the same entry, so a listener added by number also hears a store by
  // name.
  currencies.Set(3, 10, Bind(&screen, &Screen::Show));
  EXPECT_EQ(currencies.Get(3, Bind(&screen, &Screen::Show)), 10);
  currencies.Set(C::GOLD, 10);
  EXPECT_EQ(screen.heard, 2);
  currencies.RemoveOnChange(3, Bind(&screen, &Screen::Show));
  currencies.Set(C::GOLD, 11);
  EXPECT_EQ(screen.heard, 2);
}
// Code may use the plain numbers, as the test above does, and an enumerator inserted earlier would
// shift those after it.
static_assert(int(C::GOLD) == 3 && int(C::CampVoteCount) == 46 && int(C::TowerDungeonCount) == 69);

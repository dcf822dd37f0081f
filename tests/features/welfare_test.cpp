/*
 * Plays the server's part against the gift counters and the welfare panels, and checks what may be
 * taken, what is asked of the server and which toast answers. A test builds a GiftWorld and hands
 * it messages with Receive, which change the counters kept in PLAYER; StatesOf, the screen, Sent
 * and Told show the outcome. Sent and Told use up what they report, so a later check speaks of
 * what came since. Steps within a test build on each other's counters, store and clock.
 */
#include "features/welfare/welfare.h"

#include <gtest/gtest.h>

#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "engine/controls/slider.h"
#include "engine/platform/storage.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/welfare/online_reward.h"
#include "features/welfare/panel_offline_exp.h"
#include "features/welfare/panel_welfare.h"
#include "net/messages/welfare.h"
#include "ui/delayed_refresh.h"
#include "ui/ui.h"
#include "welfare_world.h"

namespace {

struct GiftWorld : WelfareWorld {
  // The base constructor has already set the clock to 4 May 2026, so the sign-in rows of month 5
  // apply and the one of month 6 must not show up.
  GiftWorld() {
    std::string days, signing;
    for (int day = 1; day <= 7; ++day) {
      days += Format(R"(<row id="{0}" Reward="3:1:{0}:{0}:10000"/>)", day);
      signing += Format(R"(<row id="{0}" Month="5" Times="{0}" VipLevel="0" Reward="3:1:9:9:10000"/>)", day);
    }
    Table(R"(<idspace id="FirstSevenDailyReward">)" + days + "</idspace>");
    Table(R"(<idspace id="ChristmasReward">)" + days + "</idspace>");
    Table(R"(<idspace id="SigningReward">)" + signing + R"(<row id="9" Month="6" Times="1" Reward=""/></idspace>)");
    Table(R"(<idspace id="LevelReward"><row id="1" Level="5" Reward="3:1:1:1:1"/>
        <row id="2" Level="31" Reward="3:1:1:1:1|39999:1:1:1:1|30001:1:2:2:1"/><row id="3" Level="1" Reward=""/></idspace>)");
    Table(R"(<idspace id="OnlineReward"><row id="1" Day="1" Times="1" Second="600" Reward="3:1:1:1:1"/>
        <row id="2" Day="1" Times="2" Second="1200" Reward="3:1:1:1:1"/><row id="3" Day="2" Times="1" Second="60"/></idspace>)");
    Table(R"(<idspace id="WelfareConfig"><row id="1" FirstSevenReparationCost="20"/></idspace>)");
    PLAYER::createPlayerTime = GameManager::GetNow().AddDays(-2);
  }

  // Two of the seven daily gifts and two sign-ins are taken, with the third of each open. The
  // online wait began 300 seconds ago, so 900 of the 1200 seconds of gift 2 are left.
  PKS_ZC_WELFARE status{.FirstSeven = PKS_ZC_FIRST_SEVEN_DAILY{3, 2, 0},
                        .Signing = PKS_ZC_SIGNING_DAILY{4, 2, 1, 5},
                        .Level = PKS_ZC_LEVEL_REWARD{1},
                        .Online = PKS_ZC_ONLINE_REWARD{1, 1, GameManager::GetNow().AddSeconds(-300).ToString()},
                        .ChristmasSeven = PKS_ZC_CHRISTMAS_SEVEN_DAILY{3, 3}};
};

// x taken, o can be taken, . not yet
std::string StatesOf(WelfareGift::Kind kind) {
  std::string states;
  // The number behind State picks the letter, so 0, 1 and 2 must stay taken, open and not yet; a
  // further state would read past the letters.
  for (auto& gift : PLAYER::GiftsOf(kind)) states += "xo."[static_cast<int>(gift->State())];
  return states;
}

TEST(Welfare, StatesFollowTheCounters) {
  GiftWorld world;
  world.Receive(world.status);
  EXPECT_EQ(StatesOf(WelfareGift::Welfare7Days), "xxo....");
  EXPECT_EQ(StatesOf(WelfareGift::WelfareSign), "xxo....");
  EXPECT_EQ(StatesOf(WelfareGift::WelfareChristmas), "xxx....");
  // The second online gift shows o although 900 seconds are still to run: the state tells which
  // gift is next, RestOnlineTime how long it takes.
  EXPECT_EQ(StatesOf(WelfareGift::WelfareOnline), "xo");
  EXPECT_EQ(StatesOf(WelfareGift::WelfareLevel), "x..");
  // No message comes with the new level, so the state has to be worked out from the level when it
  // is asked for.
  world.info->level = 31;
  EXPECT_EQ(StatesOf(WelfareGift::WelfareLevel), "xo.");
  EXPECT_EQ(PLAYER::GiftsOf(WelfareGift::WelfareLevel)[1]->RewardList.Count(), 2) << "39999 names nothing";
  EXPECT_EQ(PLAYER::GiftsOf(WelfareGift::WelfareLevel)[1]->GetRewardCnt(), 1);

  world.Receive(PKS_ZC_FIRST_SEVEN_DAILY{3, 2, 1});
  EXPECT_EQ(StatesOf(WelfareGift::Welfare7Days), "xx.....") << "a missed day can only be bought";
  EXPECT_TRUE(PLAYER::SevenDayIsEnable());
  PLAYER::createPlayerTime = GameManager::GetNow().AddDays(-7);
  EXPECT_FALSE(PLAYER::SevenDayIsEnable());
  EXPECT_TRUE(PLAYER::RestTime().ends_with("0HOURS0MINUTES"));
}

TEST(Welfare, ASignInIsAnsweredOnce) {
  GiftWorld world;
  world.Receive(world.status);
  auto screen = world.Open<Panel_Welfare>();
  screen.Click("Tab2");
  Part(screen["Month/Grid"]->Child(3)).Click();
  EXPECT_FALSE(world.Sent<PKS_CZ_GET_SIGNING_DAILY>()) << "tomorrow's";
  Part(screen["Month/Grid"]->Child(2)).Click();
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_SIGNING_DAILY>());

  // This status still has ReceiveDay 2, as before the claim. Taken for the answer, it would
  // announce a gift not yet given; the real answer raises ReceiveDay to 3.
  world.Receive(world.status);  // crosses the claim
  EXPECT_FALSE(world.Told("BoxGetSuccess"));
  world.status.Signing->ReceiveDay = 3;
  world.Receive(*world.status.Signing);
  EXPECT_TRUE(world.Told("BoxGetSuccess"));
  world.Run(1.2f);
  EXPECT_TRUE(screen->IsVisible()) << "a finger may be on its way to another page";
  world.Run(0.5f);
  EXPECT_FALSE(screen->IsVisible());

  world.Open<Panel_Welfare>();
  world.Receive(world.status);
  EXPECT_FALSE(world.Told("BoxGetSuccess"));
  EXPECT_TRUE(screen->IsVisible());

  screen->CloseSoon();
  screen.Click("Tab3");
  world.Run(2);
  EXPECT_TRUE(screen->IsVisible()) << "the player looks for other gifts";

  screen.Click("Tab2");
  screen->CloseSoon();
  // Taps fall at 0.5, 1 and 1.5 seconds and put off the closing; once they stop, 1.6 seconds are
  // enough for it.
  for (int i = 0; i < 3; ++i) {
    world.Run(0.5f);
    Part(screen["Month/Grid"]->Child(2)).TapOn();
  }
  EXPECT_TRUE(screen->IsVisible()) << "or a tap would go to the world behind it";
  world.Run(1.6f);
  EXPECT_FALSE(screen->IsVisible());

  world.Open<Panel_Welfare>();
  screen.Click("Tab2");
  screen->SetTabEvent(3, true);
  screen->CloseSoon();
  world.Run(3);
  EXPECT_TRUE(screen->IsVisible()) << "a red dot calls to another page";
  screen->SetTabEvent(3, false);

  screen->CloseSoon();
  screen.Click("Sprite_GetBtn2");
  world.Run(2);
  EXPECT_TRUE(screen->IsVisible()) << "the player is asked whether to pay for a missed day";
}

TEST(Welfare, AClaimThatChangesNothingHasFailed) {
  GiftWorld world;
  world.Receive(world.status);
  // Index 2 is the open third day. The same counters come back after Get, and an answer without
  // progress counts as a refusal.
  PLAYER::GiftsOf(WelfareGift::Welfare7Days)[2]->Get();
  world.Receive(*world.status.FirstSeven);
  EXPECT_TRUE(world.Told("GetRewardFail"));
}

TEST(Welfare, TheOnlineGiftCountsDownAndMovesOnAtMidnight) {
  GiftWorld world;
  world.Receive(world.status);
  EXPECT_NEAR(PLAYER::RestOnlineTime().TotalSeconds(), 900, 1);
  // A start time that can't be read leaves the earlier one in force, so 1200 - 300 = 900 still
  // holds.
  world.Receive(PKS_ZC_ONLINE_REWARD{1, 1, "yesterday"});
  EXPECT_NEAR(PLAYER::RestOnlineTime().TotalSeconds(), 900, 1);
  world.Receive(PKS_ZC_ONLINE_REWARD{1, -5, ""});
  EXPECT_EQ(PLAYER::RestOnlineTime(), TimeSpan{});

  world.Receive(PKS_ZC_ONLINE_REWARD{1, 1, GameManager::GetNow().AddSeconds(-1197).ToString()});
  auto screen = world.Open<Panel_Welfare>();
  screen->ShowOnline();
  const Part row(screen["ScrollView/Grid"]->Child(1));
  EXPECT_FALSE(row["Sprite_GetBtn"].Shown());
  world.Run(4);
  row.Click("Sprite_GetBtn");
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_ONLINE_REWARD>());
  // Both gifts of day 1 are taken now, so the coming midnight, 2026-05-05, is stored as the moment
  // to move on.
  world.Receive(PKS_ZC_ONLINE_REWARD{1, 2, GameManager::GetNow().ToString()});
  EXPECT_EQ(Store::GetText("WelfareOnline"), GameManager::GetNow().Date().AddDays(1).ToString());

  for (auto stored : {"never", "2999-01-01 00:00:00"}) {
    Store::SetText("WelfareOnline", stored);
    PLAYER::CheckRefreshNewWelfare();
    EXPECT_EQ(PLAYER::ReceiveDayOnline, 1);
  }
  // A stored moment that has passed moves on to day 2 and is deleted, so the same midnight isn't
  // counted twice.
  Store::SetText("WelfareOnline", GameManager::GetNow().AddSeconds(-2).ToString());
  PLAYER::CheckRefreshNewWelfare();
  EXPECT_EQ(StatesOf(WelfareGift::WelfareOnline), "o");
  EXPECT_FALSE(Store::Has("WelfareOnline"));
  world.Frame();
  EXPECT_FALSE(row.Shown()) << "the new day has one gift";
}

TEST(Welfare, TheNextCharacterSeesNothingOfTheLast) {
  GiftWorld world;
  world.status.RedPacketWall = PKS_ZC_REDPACKET_WALL{.HistoryCount = 1, .OpenInfo = "3:2", .ResetCount = 1};
  world.Receive(world.status);
  // These counters live in PLAYER and RedPackManager, outside the character, so they must be
  // emptied when one character makes way for another.
  CharacterEnd::Welfare();
  CharacterEnd::RedPackets();
  EXPECT_EQ(StatesOf(WelfareGift::WelfareChristmas), "");
  EXPECT_EQ(PLAYER::ReparationDaySign, 0) << "or it would be offered a missed day";
  EXPECT_FALSE(RedPackManager::Pack(3).isOpen);
  EXPECT_EQ(RedPackManager::resetCnt, 0);
}

TEST(Welfare, ANewDayAsksOnce) {
  GiftWorld world;
  // The order of the rows matters: the request goes out on the first check after midnight, not a
  // second before it, and not again at noon.
  for (auto [time, asks] : {std::pair{"2026-05-31 23:59:00", false},
                            {"2026-05-31 23:59:59", false},
                            {"2026-06-01 00:00:00", true},
                            {"2026-06-01 12:00:00", false}}) {
    world.At(time);
    PLAYER::CheckZeroOclock();
    EXPECT_EQ(bool(world.Sent<PKS_CZ_GET_WELFARE>()), asks) << time;
  }
}

TEST(Welfare, TimeAwayIsRewardedAndARefusalIsTold) {
  GiftWorld world;
  world.Hold(CurrenciesType::Diamond, 30);
  // Three rewards at 10 diamonds, from the VIP row of the base class, make the price of 30, just
  // what the player holds.
  world.Receive(PKS_ZC_OFFLINE_REWARD_INFO{.totalOfflineMinuntes = 180, .offlineMinutes = 180, .rewardCount = 3});
  UI::Process();
  auto screen = world.Open<Panel_OfflineExp>();
  EXPECT_EQ(screen["Progress"].Get<Slider>()->Value(), 0.5f);
  EXPECT_EQ(screen["Sprite_DiamondBtn"]["amount"].Text(), "30");
  screen.Click("Sprite_DiamondBtn");
  EXPECT_FALSE(world.Sent<PKS_CZ_GET_OFFLINE_REWARD>().value().free);
  world.Receive(PKS_ZC_GET_OFFLINE_REWARD{63});
  EXPECT_TRUE(world.Told("OfflineFailed"));
  EXPECT_FALSE(screen->IsVisible());

  PLAYER::OnOfflineExp(0, 10, 10);
  EXPECT_FALSE(screen["Offers/Diamond"].Shown());
}

TEST(Welfare, TheTextsOfGiftCodesDoNotFollowTheirNumbers) {
  GiftWorld world;
  // Result 8 has text 1 and result 4 has text 8, so the text can't be built from the number.
  for (auto [result, text] :
       {std::pair{8, "ActivationCodeErr1"}, {4, "ActivationCodeErr8"}, {-1, "ActivationCodeErr3"}}) {
    world.Receive(PKS_ZC_ACTIVATION_CODE{static_cast<PKS_ZC_ACTIVATION_CODE::RESULT>(result)});
    EXPECT_TRUE(world.Told(text));
  }
}

}  // namespace

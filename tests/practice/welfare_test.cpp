/*
 * Plays single characters against a practice server and checks what its reward requests answer.
 * Ask sends a request and hands back the reply of the named type, while There sets the server's
 * clock, on which days, months and waiting times depend. Progress stays with the character, so the
 * order of requests within a test matters. The tests that restart the server give Game a file for
 * its characters, and log in and enter the zone again afterwards.
 */
#include "net/messages/welfare.h"

#include <gtest/gtest.h>

#include "../temp_folder.h"
#include "net/messages/character.h"
#include "practice/game.h"
#include "practice/ledger.h"

namespace {

TEST(PracticeWelfare, NothingIsGivenTwiceOrEarly) {
  Game game;
  game.There().SetClock(DateTime(2027, 3, 10, 15, 0, 0));
  game.Play();
  EXPECT_EQ(game.Ask<PKS_ZC_FIRST_SEVEN_DAILY>(PKS_CZ_GET_FIRST_SEVEN_DAILY{}).ReceiveDay, 1);
  // On the 10th, nine days of the month have already gone by, hence 9.
  EXPECT_EQ(game.Ask<PKS_ZC_SIGNING_DAILY>(PKS_CZ_GET_SIGNING_DAILY{}).ReparationDay, 9);
  // Taken after the first two rewards, so that these don't count as a difference at the end.
  // Everything asked from here on must leave gold and diamonds as they are.
  const auto before = game.Me().character->currencies;

  EXPECT_EQ(game.Ask<PKS_ZC_FIRST_SEVEN_DAILY>(PKS_CZ_GET_FIRST_SEVEN_DAILY{}).ReceiveDay, 1);
  EXPECT_EQ(game.Ask<PKS_ZC_FIRST_SEVEN_DAILY>(PKS_CZ_REPARATION_FIRST_SEVEN_DAILY{}).ReceiveDay, 1);
  EXPECT_EQ(game.Ask<PKS_ZC_SIGNING_DAILY>(PKS_CZ_GET_SIGNING_DAILY{}).ReceiveDay, 1);
  EXPECT_EQ(game.Ask<PKS_ZC_LEVEL_REWARD>(PKS_CZ_GET_LEVEL_REWARD{}).ReceiveLevel, 0);
  EXPECT_EQ(game.Ask<PKS_ZC_ONLINE_REWARD>(PKS_CZ_GET_ONLINE_REWARD{}).ReceiveTime, 0);
  using Claim = PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;
  for (auto claim : {Claim::Box, Claim::Physical})
    EXPECT_TRUE(game.Ask<PKS_ZC_GET_ACTIVITY_REWARD>(PKS_CZ_GET_ACTIVITY_REWARD{claim}).Rewards.empty());
  for (int wheel : {1, 3, 9})
    EXPECT_EQ(game.Ask<PKS_ZC_GET_TURNTABLE_REWARD>(PKS_CZ_GET_TURNTABLE_REWARD{wheel}).Result,
              PKS_ZC_GET_TURNTABLE_REWARD::RESULT::ERROR);
  EXPECT_EQ(game.Ask<PKS_ZC_GET_REDPACKET_WALL>(PKS_CZ_GET_REDPACKET_WALL{29}).Result,
            PKS_ZC_GET_REDPACKET_WALL::RESULT::ERROR);
  // A currency without an entry in the snapshot counts as 0.
  for (int coin : {practice::Gold, practice::Diamonds})
    EXPECT_EQ(game.Me().Currency(coin), before.contains(coin) ? before.at(coin) : 0);
}

TEST(PracticeWelfare, ACodeIsGoodOnce) {
  using Result = PKS_ZC_ACTIVATION_CODE::RESULT;
  Game game;
  game.Play();
  // The order matters: the first use succeeds, and the second one, by the same character, finds
  // the code spent.
  for (auto [code, result] :
       {std::pair{"OAKTOWN", Result::SUCCESS}, {"OAKTOWN", Result::HAS_BEEN_USED}, {" ", Result::NOT_FIND}})
    EXPECT_EQ(game.Ask<PKS_ZC_ACTIVATION_CODE>(PKS_CZ_ACTIVATION_CODE{.CodeString = code}).Result, result);
}

TEST(PracticeWelfare, EachMonthHasAWallOfRedPacketsOfItsOwn) {
  Game game;
  game.There().SetClock(DateTime(2027, 1, 30, 15, 0, 0));
  game.Play();
  game.Me().character->vip = 5;
  practice::Give(game.Me(), practice::Diamonds, 10000);
  const auto openedAfter = [&](int place) {
    return game.Ask<PKS_ZC_GET_REDPACKET_WALL>(PKS_CZ_GET_REDPACKET_WALL{place}).Info->OpenInfo;
  };
  // OpenInfo begins with the place opened first in the month. After 3 and then 4 it still starts
  // with "3:", and only a new wall can start with "4:".
  EXPECT_TRUE(openedAfter(3).starts_with("3:"));
  game.There().SetClock(DateTime(2027, 1, 31, 15, 0, 0));
  game.Ask<PKS_ZC_WELFARE>(PKS_CZ_GET_WELFARE{});
  EXPECT_TRUE(openedAfter(4).starts_with("3:")) << "it lasts until the month's end";
  // The second round is again a February, so comparing the number of the month alone would take
  // the wall of 2027 for that of 2028.
  for (const int year : {2027, 2028}) {
    game.There().SetClock(DateTime(year, 2, 1, 15, 0, 0));
    EXPECT_EQ(game.Ask<PKS_ZC_WELFARE>(PKS_CZ_GET_WELFARE{}).RedPacketWall->HistoryCount, 0) << year;
    EXPECT_TRUE(openedAfter(4).starts_with("4:"));
  }
}

}  // namespace

TEST(PracticeWelfare, AnOfferShowsAtLeastTheTimeItPaysFor) {
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  int uid = game.PlayVeteran().myself->info->uid;
  // Hours away, hours shown and hours paid. After 24 hours all 24 are shown but 6 are paid, and
  // the repeated row shows that a second absence is treated alike. After 2 hours or none, 6 are
  // shown, never less than what is paid.
  for (const auto& [away, reads, paid] : {std::tuple{24, 24, 6}, {24, 24, 6}, {2, 6, 6}, {0, 6, 6}}) {
    game.Restart();
    game.There().SetClock(game.There().Clock().AddHours(away));
    game.Connect();
    game.Login("veteran");
    game.EnterZone(uid);
    const auto offer = game.Next<PKS_ZC_OFFLINE_REWARD_INFO>();
    // The division drops odd minutes, so the little time that the test itself takes doesn't
    // matter.
    EXPECT_EQ(offer.totalOfflineMinuntes / 60, reads);
    EXPECT_EQ(offer.offlineMinutes / 60, paid);
  }
}

TEST(PracticeWelfare, GoesOnAfterTheClockWasSetBack) {
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const DateTime ahead(2027, 3, 10, 15, 0, 0);
  game.There().SetClock(ahead);
  const int uid = game.Play().myself->info->uid;
  // Asked while the clock is ahead, so a time kept for this reward would lie five days in the
  // future once the clock is set back.
  game.Ask<PKS_ZC_ONLINE_REWARD>(PKS_CZ_GET_ONLINE_REWARD{});
  game.There().SetClock(ahead.AddDays(-5));
  game.Restart();
  game.Connect();
  game.Login("anna");
  game.EnterZone(uid);
  EXPECT_EQ(game.Ask<PKS_ZC_FIRST_SEVEN_DAILY>(PKS_CZ_GET_FIRST_SEVEN_DAILY{}).ReceiveDay, 1);
  EXPECT_EQ(game.Ask<PKS_ZC_ONLINE_REWARD>(PKS_CZ_GET_ONLINE_REWARD{}).ReceiveTime, 0);
  game.There().SetClock(ahead.AddDays(-5).AddHours(1));
  // One hour on the corrected clock is enough for the next reward; nobody has to wait until the
  // 10th comes round again.
  EXPECT_EQ(game.Ask<PKS_ZC_ONLINE_REWARD>(PKS_CZ_GET_ONLINE_REWARD{}).ReceiveTime, 1);
}

// Chat, friends and mail on the practice server.
#include <gtest/gtest.h>

#include "net/messages/arena.h"
#include "net/messages/camps.h"
#include "net/messages/chat.h"
#include "net/messages/friends.h"
#include "net/messages/mail.h"
#include "net/messages/quests.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/friends.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/mail.h"
#include "practice/news.h"
#include "tests/practice/game.h"

namespace {
constexpr int kOnlineCompanion = practice::FirstCompanion;

// Reads up to twenty chat lists and returns the first line of the given channel. Whatever it
// passes over is used up, and so is the rest of the list with the match, so a later call can't
// find those lines. Without a match it returns a default line.
PKS_ZC_CHAT_INFO NextLineIn(Game& game, int channel) {
  for (int i = 0; i < 20; ++i)
    for (auto& line : game.Next<PKS_ZC_CHAT_LIST>().list)
      if (line.chatChannel == channel) return line;
  return {};
}
}  // namespace

TEST(PracticeChat, TheCompanyAnswersAWhisperAndItsFamily) {
  Game game;
  game.Play();
  game.Keep<PKS_ZC_CHAT_LIST>();
  NET::Send(PKS_CZ_CHAT{.chatChannel = 8, .hardFace = "", .content = "你好", .param = kOnlineCompanion});
  const auto whisper = NextLineIn(game, 8);
  EXPECT_EQ(whisper.uid, kOnlineCompanion);  // the player's own line doesn't come back
  EXPECT_NE(whisper.content.find("安娜"), std::string::npos);

  // The assignment runs from right to left and puts the second companion and the player into
  // family 7777 without any joining. The answer has to come from this companion, so one from the
  // whisperer wouldn't pass.
  game.Me().character->family = practice::Somebody(game.There(), kOnlineCompanion + 1)->character->family = 7777;
  NET::Send(PKS_CZ_CHAT{.chatChannel = 5, .hardFace = "", .content = "在吗"});
  EXPECT_EQ(NextLineIn(game, 5).uid, kOnlineCompanion + 1);
}

TEST(PracticeChat, ABroadcastIsPaidFor) {
  Game game;
  game.Play();
  // Enough for one broadcast but not for two: the first takes 10 of the 15, the second is refused
  // with 25. The third names an item and gets 34 without paying, so 5 remain.
  practice::SetCounter(game.Me(), practice::Diamonds, 15);
  const PKS_CZ_USE_SPEAKER broadcast{.content = "卖面包", .hardFace = ""};
  EXPECT_EQ(game.Ask<PKS_ZC_USE_SPEAKER>(broadcast).result, 0);
  EXPECT_EQ(game.Ask<PKS_ZC_USE_SPEAKER>(broadcast).result, 25);
  EXPECT_EQ(game.Ask<PKS_ZC_USE_SPEAKER>(PKS_CZ_USE_SPEAKER{.itemUid = 5, .content = "a", .hardFace = ""}).result, 34);
  EXPECT_EQ(game.Me().Currency(practice::Diamonds), 5);
}

TEST(PracticeNews, EverybodyHearsOfAnOrangePet) {
  constexpr int Purple = 40001005, Orange = 40001008, PiecesOfOne = 40912001;
  Game game;
  game.Play();
  game.Keep<PKS_ZC_ANNOUNCEMENT>();
  // The orange pet is given last. Had the purple one or the pieces been announced, their news
  // would be the first to be read below.
  for (const int pet : {Purple, PiecesOfOne, Orange}) practice::Give(game.Me(), pet, 1);
  const auto news = game.Next<PKS_ZC_ANNOUNCEMENT>();
  EXPECT_EQ(news.type, static_cast<int>(practice::News::PetFound));
  EXPECT_EQ(news.list.at(1), "安娜");
  EXPECT_EQ(news.list.at(2), std::to_string(Orange)) << "neither lesser ones nor pieces are news";
}

TEST(PracticeNews, BusyPlayersHearItAfterwards) {
  constexpr int Field = 2;
  Game game;
  game.Play();
  game.Keep<PKS_ZC_ANNOUNCEMENT>();
  // The player has to be inside before the news is told, since being there is what holds it back.
  EnterDungeon(game.Me(), practice::Open<practice::Instance>(game.There(), Field), {});
  // One second before 19:55, when the battle for honour is called out for the last time. That call
  // falls due while the player is away, together with the camps' news told by hand below.
  game.There().SetClock({2027, 3, 2, 19, 54, 59});  // a Tuesday
  game.Pass(1);
  practice::TellNews(game.There(), practice::News::CampBattleBegins);
  // After 75 seconds the call for honour is out of date, while the camps' news is still worth
  // telling. The first announcement after the return must therefore be the latter.
  game.Pass(75);
  EXPECT_FALSE(game.Has<PKS_ZC_ANNOUNCEMENT>());
  // Drops the message about entering the instance, so that the next of its kind is the one for the
  // way back.
  game.Forget<PKS_ZC_ENTER_ZONE>();
  practice::ReturnToWorld(game.Me());
  game.Arrive();
  EXPECT_EQ(game.Next<PKS_ZC_ANNOUNCEMENT>().type, static_cast<int>(practice::News::CampBattleBegins))
      << "the battle for honour no longer begins in five minutes";
}

TEST(PracticeNews, TheBattleForHonourIsCalledOutThreeTimes) {
  Game game;
  game.Play();
  game.Keep<PKS_ZC_ANNOUNCEMENT>();
  // Counting up with call++ needs the three calls to be neighbours in News, in the order in which
  // they are made.
  for (int call = static_cast<int>(practice::News::HonorBattleInHalfAnHour); const int minute : {30, 45, 55}) {
    // Each round starts one second early, at 19:29:59, 19:44:59 and 19:54:59, so the server itself
    // has to pass the minute that is due.
    game.There().SetClock({2027, 3, 2, 19, minute - 1, 59});  // a Tuesday
    EXPECT_EQ(game.Next<PKS_ZC_ANNOUNCEMENT>().type, call++);
  }
}

TEST(PracticeNews, TheCampsFightEvenWithoutPlayers) {
  using practice::News;
  Game game;
  game.Play();
  game.Keep<PKS_ZC_ANNOUNCEMENT>();
  // One second before the battle of 12:30. The player stays outside, so whatever happens on the
  // field is the companions' doing.
  game.There().SetClock({2027, 3, 3, 12, 29, 59});
  EXPECT_EQ(game.Next<PKS_ZC_ANNOUNCEMENT>().type, static_cast<int>(News::CampBattleBegins));
  // Sixteen steps of a minute lead to about 12:46, when the battle has to be decided.
  for (int minute = 0; minute < 16; ++minute) game.There().Step(60);
  const auto end = game.Next<PKS_ZC_ANNOUNCEMENT>();
  EXPECT_EQ(end.type, static_cast<int>(News::CampBattleIsWon));
  // Either camp may win. The test only asks that the news and the server's record name the same
  // one.
  EXPECT_EQ(end.list.at(0), practice::SignOf(practice::LastVictor(game.There())));
}

TEST(PracticeBattlefield, ItsBoardNamesTheVictorsOfABattleWithoutPlayers) {
  constexpr int Battlefield = 502, ToWorldMap = 4;
  Game game;
  game.PlayVeteran();
  // The board starts with 0, which is neither camp, so a board that the battle left untouched
  // wouldn't show the victor.
  practice::ShowVictor(game.There(), 0);
  game.There().SetClock({2027, 3, 3, 12, 29, 59});
  // Seventeen minutes take the clock from 12:29:59 to 12:46:59. The player goes there only
  // afterwards and must still be told the result.
  for (int minute = 0; minute < 17; ++minute) game.There().Step(60);
  NET::Send(PKS_CZ_QUEST_WRAP{.targetID = Battlefield, .targetType = ToWorldMap});
  game.Arrive();
  EXPECT_EQ(game.Next<PKS_ZC_CAMPBATTLE_LAST_WINNER>().winner, practice::LastVictor(game.There()));
}

TEST(PracticeBattlefield, ItsEnvoyOffersTheGateOnceTheFightIsOver) {
  constexpr int Field = 502, ToWorldMap = 4;
  Game game;
  game.PlayVeteran();
  game.There().SetClock({2027, 3, 3, 12, 31, 0});
  NET::Send(PKS_CZ_QUEST_WRAP{.targetID = Field, .targetType = ToWorldMap});
  game.Arrive();
  // The player stays on the field for both rounds, first at 12:31 during the fight and then at
  // 12:46 after it. The people are looked up anew in each round, so the envoy may be another unit
  // by then.
  for (const bool isOver : {false, true}) {
    if (isOver) game.There().SetClock({2027, 3, 3, 12, 46, 0});
    game.Pass(2);
    const auto people = game.There().In(game.Me().zone);
    const auto envoy = std::ranges::find(people, "ZhenYZFB", &practice::Unit::name);
    ASSERT_NE(envoy, people.end());
    game.Me().to = (*envoy)->to;
    const auto answer = game.Ask<PKS_ZC_INTERACTION>(PKS_CZ_CHARACTER_TRIGGER{.target_instance_id = (*envoy)->id});
    EXPECT_EQ(answer.message, isOver ? "CampBattleNpc" : "CampBattleNpcNotOpen");
  }
}

TEST(PracticeServerWar, NoFriendFightsForTheOtherServer) {
  constexpr int Field = 504, ToWorldMap = 4;
  Game game;
  game.PlayVeteran();
  practice::Player& me = game.Me();
  // The friendships must exist before the player enters, because the fighters for both sides are
  // there once it has arrived.
  for (practice::Player* one : practice::CompanyNear(game.There(), me.level, 30)) practice::Befriend(me, *one);
  NET::Send(PKS_CZ_QUEST_WRAP{.targetID = Field, .targetType = ToWorldMap});
  game.Arrive();
  game.Pass(1);
  const auto fighters = game.There().In<practice::Companion>(me.zone);
  const auto isRival = [&](const practice::Companion* one) { return one->side != me.side; };
  // This count also keeps the loop below honest: with no rivals on the field it would pass without
  // having checked anything.
  EXPECT_EQ(std::ranges::count_if(fighters, isRival), 3);
  for (const auto* one : fighters) EXPECT_FALSE(isRival(one) && practice::AreFriends(me, one->Uid())) << one->name;
}

TEST(PracticeFriends, AHeartCountsOnceADay) {
  Game game;
  game.Play();
  game.Keep<PKS_ZC_NOTIFY_HEART>();
  EXPECT_EQ(game.Ask<PKS_ZC_ADD_FRIEND>(PKS_CZ_ADD_FRIEND{kOnlineCompanion}).result,
            PKS_ZC_ADD_FRIEND::Result::SUCCESS);
  // The new friend sends a heart at once, which is the one received in the loop below.
  EXPECT_EQ(game.Next<PKS_ZC_NOTIFY_HEART>().senderUid, kOnlineCompanion);
  const int stamina = game.Me().Currency(practice::Stamina);
  // In the first round sending and receiving both answer 1, in the second both answer -1 because
  // the day's heart is spent. Stamina may therefore rise by 2 only once, and the friendship stands
  // at 10 rather than 20.
  for (int result : {1, -1}) {
    EXPECT_EQ(int(game.Ask<PKS_ZC_SEND_HEART>(PKS_CZ_SEND_HEART{0, kOnlineCompanion}).result), result);
    EXPECT_EQ(int(game.Ask<PKS_ZC_RECEIVE_HEART>(PKS_CZ_RECEIVE_HEART{0, kOnlineCompanion}).result), result);
  }
  EXPECT_EQ(game.Me().Currency(practice::Stamina), stamina + 2);
  EXPECT_EQ(practice::FriendshipPoints(game.Me(), kOnlineCompanion), 10);
}

TEST(PracticeMail, AnAttachmentArrivesOnce) {
  Game game;
  game.Play();
  practice::SendMail(game.Me(), {"a", "gift", "b", {{practice::Gold, 70}}});
  const auto letter = game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails.back();
  // A reward is written as its id and its amount, so 70 of Gold, whose id is 3, becomes 3:70.
  EXPECT_EQ(letter.Rewards, "3:70");
  const int gold = game.Me().Currency(practice::Gold);
  // The first pickup answers 0 and pays, the second answers 1 and must leave the gold alone.
  for (int result : {0, 1})
    EXPECT_EQ(int(game.Ask<PKS_ZC_ATTACHMENT_PICKUP>(PKS_CZ_PICKUP_ATTACHMENT{letter.Uid}).Result), result);
  EXPECT_EQ(game.Me().Currency(practice::Gold), gold + 70);
}

TEST(PracticeMail, TheArenaPaysForMissedEveningsToo) {
  Game game;
  practice::World& world = game.There();
  world.SetClock({2027, 1, 30, 12});
  game.Play();
  game.Ask<PKS_ZC_JJC_ENTER>(PKS_CZ_JJC_ENTER{});
  // Moves the clock, lets the server run for ten seconds and counts the arena's letters in the
  // mailbox. The result is the total at that time, not the number of new letters.
  const auto payments = [&](base::DateTime time) {
    world.SetClock(time);
    world.Step(10);
    const auto letters = game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails;
    return std::ranges::count(letters, "竞技场", &PKS_ZC_EMAIL_ITEM::From);
  };
  EXPECT_EQ(payments({2027, 1, 30, 20, 59}), 0);
  EXPECT_EQ(payments({2027, 1, 30, 21}), 1);
  // Payment is due at 21:00. By 20:00 on 2 February the evenings of 30 January, 31 January and 1
  // February have been paid, and that day's is still to come, which makes three.
  EXPECT_EQ(payments({2027, 2, 2, 20}), 3);
  EXPECT_EQ(payments({2027, 3, 2, 22}), 7) << "the older letters are gone";
}

TEST(PracticeMail, AFullMailboxShowsItsLatestLetters) {
  Game game;
  game.Play();
  // The gold numbers the letters from 0 to 499, so 3:499 at the end shows that the latest one is
  // among those sent, however many of the 500 the answer holds.
  for (int i = 0; i < 500; ++i)
    practice::SendMail(game.Me(), {"橡木镇邮局", "停驴维护的补偿", "", {{practice::Gold, i}}});
  EXPECT_EQ(game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails.back().Rewards, "3:499");
}

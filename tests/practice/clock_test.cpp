/*
 * Sets the practice zone's clock by hand, or a device clock beneath it, and checks what depends on
 * the time: how a starting moment is read, which time zone items carry, weekly elections, the new
 * day at five and delayed calls. A test usually jumps to a moment, steps the zone so that it
 * notices, and then compares the player's state or the messages sent. The jump alone changes
 * little; the steps after it do the work.
 */
#include "practice/clock.h"

#include "base/clock.h"
#include "game.h"
#include "net/messages/camps.h"
#include "net/messages/character.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "practice/titles.h"
#include "tests/practice/other.h"

using namespace practice;
using base::DateTime;

TEST(PracticeClock, ReadsTheMomentToBeginAt) {
  const DateTime thursday(2027, 2, 11);
  // A weekday means today or the next such day: from Thursday the 11th, "Thu" stays on the 11th,
  // "sat" is the 13th and "wed" the 17th. Without a day it is today.
  const std::pair<const char*, DateTime> moments[] = {{"sat 19:58", {2027, 2, 13, 19, 58}},
                                                      {"Thu 04:00", {2027, 2, 11, 4}},
                                                      {"wed 0:30", {2027, 2, 17, 0, 30}},
                                                      {"12:00", {2027, 2, 11, 12}},
                                                      {"2026-12-24 18:00", {2026, 12, 24, 18}}};
  for (const auto& [text, moment] : moments) EXPECT_EQ(ParseMoment(text, thursday), moment) << text;
  // Each lacks a part, names no weekday or has an hour beyond the day.
  for (const char* text : {"", "sat", "sat 19", "caturday 19:58", "sat 25:00"})
    EXPECT_THROW(ParseMoment(text, thursday), std::invalid_argument) << text;
}

TEST(PracticeClock, IsSentAsItStandsAndItemsUseBeijingTime) {
  Game game;
  game.There().SetClock({2027, 1, 1, 8});
  game.Play();
  EXPECT_TRUE(game.Next<PKS_ZC_SEND>().now.starts_with("2027-01-01 08:0"));
  // Eight in the morning in Beijing is midnight in Greenwich, so an item made at the start carries
  // this second, give or take five minutes.
  constexpr int NewYearInGreenwich = 1798761600;
  EXPECT_NEAR(Worn(game.Me(), 0)->generateTime, NewYearInGreenwich, 300);
}

TEST(PracticeClock, GoesOnWhileTheDeviceSleepsWithoutLosingPlayers) {
  base::ManualClock device;
  // In use before the game is made, so that the game starts on this clock.
  base::Clock::Use(&device);
  Game game;
  game.Play();
  const DateTime evening = game.There().Clock();
  const auto sleep = [&] {
    int steps = 0;
    game.server->Run([&] {
      // The second of twenty rounds takes eight hours and the others 0.9 seconds each. Together
      // those add 17.1 seconds, well within the 0.01 hours, or 36 seconds, allowed below.
      device.Advance(steps == 1 ? 8 * 3600 : 0.9);
      return ++steps < 20;
    });
  };
  sleep();
  EXPECT_NEAR((game.There().Clock() - evening).TotalHours(), 8, 0.01);
  ASSERT_TRUE(game.Me().guest) << "its game has slept, too";
  LoseLine(game);
  sleep();
  ComeBack(game);
  EXPECT_TRUE(game.Me().guest);
}

TEST(PracticeClock, AnElectionPassesOverACampWithoutMembers) {
  Game game;
  practice::World& world = game.There();
  // Leaves the other camp without anybody who could be elected.
  for (Player* one : practice::Everybody(world)) one->character->camp = 1;
  world.Step(5);
  world.SetClock(world.Clock().AddDays(7));
  world.Step(5);
  EXPECT_EQ(practice::LeaderOf(world, 1)->character->camp, 1);
  EXPECT_TRUE(practice::LeaderOf(world, 2));
}

TEST(PracticeClock, TheLeadersTitleGoesWithTheOffice) {
  constexpr int LeaderOfTheGuard = 101, FriendOfTheTown = 1001;
  Game game;
  game.Play();
  practice::World& world = game.There();
  // Everybody else is moved away, which leaves the player as its camp's only candidate.
  for (Player* one : practice::Everybody(world)) one->character->camp = 2;
  Player& me = game.Me();
  me.character->camp = 1;
  Give(me, Experience, ExperienceFor(world, 40));
  Recount(me);
  game.Ask<PKS_ZC_CAMP_RUNFOR>(PKS_CZ_CAMP_RUNFOR{});
  // A week later the next election is due; the steps let the zone hold it.
  const auto elect = [&] {
    world.SetClock(world.Clock().AddDays(7));
    world.Step(5);
    return practice::LeaderOf(world, 1);
  };
  world.Step(5);
  EXPECT_FALSE(HasTitle(me, LeaderOfTheGuard));
  EXPECT_EQ(elect(), &me);
  EXPECT_TRUE(HasTitle(me, LeaderOfTheGuard));
  GiveTitle(me, FriendOfTheTown);
  game.GetAcross();
  // Kept only from here on, so that the titles given before aren't read below.
  game.Keep<PKS_ZC_UPDATE_TITLE>();
  Player* other = practice::Company(world)[0];
  other->character->camp = 1;
  EXPECT_EQ(elect(), other);
  EXPECT_FALSE(HasTitle(me, LeaderOfTheGuard));
  EXPECT_TRUE(HasTitle(*other, LeaderOfTheGuard));
  EXPECT_EQ(game.Next<PKS_ZC_UPDATE_TITLE>().CoverId, LeaderOfTheGuard) << "the game forgets it, too";
}

TEST(PracticeClock, TheDayBeginsAtFiveAndStaminaComesBack) {
  constexpr int GoldDungeonEntries = 26, GoldBought = 8;
  Game game;
  game.There().SetClock({2027, 1, 1, 23});
  game.Play();
  Player& me = game.Me();
  for (const auto& [counter, value] : {std::pair{GoldDungeonEntries, 0}, {GoldBought, 2}, {Stamina, 10}})
    SetCounter(me, counter, value);
  // Returns entries, purchases and stamina together, after a second in which the zone can notice
  // the time.
  const auto at = [&](DateTime time) {
    game.There().SetClock(time);
    game.Pass(1);
    return std::tuple(me.Currency(GoldDungeonEntries), me.Currency(GoldBought), me.Currency(Stamina));
  };
  EXPECT_EQ(at({2027, 1, 2, 3, 57}), std::tuple(0, 2, 10));
  // An hour brings stamina but no new day; that comes a minute later, when the entries rise from 0
  // to 2 and the purchases fall back to 0.
  EXPECT_EQ(at({2027, 1, 2, 4, 59}), std::tuple(0, 2, 22));
  EXPECT_EQ(at({2027, 1, 2, 5, 0}), std::tuple(2, 0, 22));
  // At 12 an hour, 23 hours would bring far more than 100, so that is where stamina stops.
  EXPECT_EQ(at({2027, 1, 3, 4, 0}), std::tuple(2, 0, 100));
}

TEST(PracticeClock, DelayedCallsAreDroppedWhenThePlayerLeaves) {
  Game game;
  game.Play();
  int calls = 0;
  game.Me().AfterAMoment([&](Player&) { ++calls; });
  // One step is too early for the call, which comes within the next 40.
  game.Step();
  EXPECT_EQ(calls, 0);
  EXPECT_TRUE(game.Until([&] { return calls == 1; }, 40));
  game.Me().After(60, [&](Player&) { ++calls; });
  game.Ask<PKS_ZC_BACK_TO_BARRACK>(PKS_CZ_BACK_TO_BARRACK{});
  // A second more than the delay, so the call would have been due if leaving hadn't dropped it.
  game.server->Step(61);
  EXPECT_EQ(calls, 1);
}

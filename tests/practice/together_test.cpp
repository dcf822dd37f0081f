// Two and more players on one server, and what each of them sees and gets of the others.
#include <gtest/gtest.h>

#include "net/messages/arena.h"
#include "net/messages/character.h"
#include "net/messages/teams.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/teams.h"
#include "practice/zones.h"
#include "tests/practice/other.h"

using namespace practice;

TEST(PracticeTogether, WhoIsChallengedInTheArenaPlaysOn) {
  constexpr double LongerThanAnybodyMayBeAway = 300;
  Game game;
  game.Keep<PKS_ZC_JJC_CHALLENGE_RESULT>();
  game.Play();
  Other ben(game, "阿本");
  ben.Asks(PKS_CZ_JJC_ENTER{});
  ben.player.character->NewCode();
  const int code = ben.player.character->code;
  ben.player.character->codeUsed = true;
  game.There().Step(LongerThanAnybodyMayBeAway);
  NET::Send(PKS_CZ_JJC_CHALLENGE_PC{.challenge_uid = ben.player.Uid()});
  ASSERT_TRUE(game.Until([&] { return InstanceOf(game.Me()) != nullptr; }));
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(game.Me().zone)});
  ASSERT_TRUE(game.Until([&] { return game.There().In<Player>(game.Me().zone).size() == 2; }));
  for (int i = 0; i < 50; ++i) game.Step();
  EXPECT_FALSE(game.Has<PKS_ZC_JJC_CHALLENGE_RESULT>()) << "the fight hasn't even begun";
  EXPECT_EQ(ben.player.character->code, code) << "he can come back after a lost connection";
  EXPECT_EQ(game.There().FindPlayer(ben.player.Uid()), &ben.player);
}

TEST(PracticeTogether, ACaptainLetsInAllWhoHaveAsked) {
  Game game;
  game.Keep<PKS_ZC_ASK_JOIN_TEAM>();
  game.Play();
  Other ben(game, "阿本"), carl(game, "阿卡", &ben), dora(game, "朵拉", &ben);
  TeamUp(game.Me(), dora.player);
  for (Other* one : {&ben, &carl}) one->Asks(PKS_CZ_JOIN_TEAM{.memberUid = game.Me().Uid()});
  for (int asked = 0; asked < 2; ++asked)
    NET::Send(PKS_CZ_ANSWER_JOIN_TEAM{.applyUid = game.Next<PKS_ZC_ASK_JOIN_TEAM>().applyUid, .agree = true});
  EXPECT_TRUE(game.Until([&] { return Teammates(game.Me()).size() == 4; }, 200));
}

TEST(PracticeTogether, ATeamSeesHowItsMembersFare) {
  Game game;
  game.Keep<PKS_ZC_TEAM_MEMBER_HP>();
  game.Play();
  Other ben(game, "阿本");
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Me().zone});
  TeamUp(game.Me(), ben.player);
  const auto hearsOf = [&](int least, int most) {  // he recovers, so there may be more to hear
    for (int told = 0; told < 5; ++told)
      if (const int hp = game.Next<PKS_ZC_TEAM_MEMBER_HP>().hp; least <= hp && hp <= most) return true;
    return false;
  };
  const int whole = ben.player.maxHp;
  EXPECT_TRUE(hearsOf(whole, whole));
  ben.player.hp = 1;
  EXPECT_TRUE(hearsOf(1, whole / 2));
  game.There().Place(ben.player, 2, {});
  EXPECT_TRUE(hearsOf(0, 0)) << "he is too far away to be seen";
}

static std::map<int, int> g_slain;  // by uid
static const Feature witness{{.deed = [](Player& player, const Deed& deed) {
  if (deed.what == "KILL") ++g_slain[player.Uid()];
}}};

TEST(PracticeTogether, WhatOneSlaysCountsForTheTeamAtItsSide) {
  constexpr int Slime = 5001;
  Game game;
  game.Play();
  World& world = game.There();
  Other ben(game, "阿本"), carl(game, "阿卡", &ben), dora(game, "朵拉", &ben);
  for (Other* member : {&ben, &carl}) TeamUp(game.Me(), member->player);
  for (Other* one : {&ben, &carl, &dora}) one->player.character->begun = true;
  const Point place = game.Me().At(world.now);
  for (Other* near : {&ben, &dora}) world.Place(near->player, 1, place);
  world.Place(carl.player, 2, place);
  g_slain.clear();
  Monster& slime = Spawn(world, Slime, 1, place);
  slime.hp = 0;
  Settle(world, slime, ben.player, 1);
  EXPECT_EQ(g_slain, (std::map<int, int>{{game.Me().Uid(), 1}, {ben.player.Uid(), 1}}));
}

TEST(PracticeTogether, WhoComesLateToTheTowerReadsTheScore) {
  constexpr int Tower = 23001;
  Game game;
  game.Keep<PKS_ZC_DUNGEON_COUNT_DOWN>();
  game.PlayVeteran();
  Other ben(game, "阿本");
  ben.player.level = 60;
  TeamUp(game.Me(), ben.player);
  LeadTeamIn(game.Me(), game.There().tables["Stage"][Tower]);
  const int zone = ZoneId(game.Me().zone);
  ben.Asks(PKS_CZ_MAP_LOADING_DONE{.mapId = zone});
  for (int i = 0; i < 60; ++i) game.Step();
  EXPECT_FALSE(game.Has<PKS_ZC_DUNGEON_COUNT_DOWN>());
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = zone});
  const auto score = game.Next<PKS_ZC_DUNGEON_COUNT_DOWN>();
  EXPECT_EQ(score.Count, 1);
  EXPECT_EQ(score.Time, 5000) << "of the eight seconds before the first wave";
  for (int i = 0; i < 20; ++i) game.Step();
  EXPECT_FALSE(game.Has<PKS_ZC_DUNGEON_COUNT_DOWN>()) << "once is enough";
}

TEST(PracticeTogether, OthersReadANewNameAtOnce) {
  Game game;
  game.Keep<PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST>();
  game.Play();
  Other ben(game, "阿本");
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = game.Me().zone});
  ASSERT_TRUE(game.Until([&] { return game.Me().arrived; }));
  Give(ben.player, Diamonds, 1000);
  ben.Asks(PKS_CZ_CHANGE_NAME{.name = "阿木"});
  EXPECT_EQ(game.Next<PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST>().info->name, "阿木");
}

TEST(PracticeTogether, TheServerIsEmptyOnceAllHaveLeft) {
  Game game;
  EXPECT_TRUE(game.server->IsEmpty());
  game.Play();
  EXPECT_FALSE(game.server->IsEmpty());
  LoseLine(game);
  EXPECT_FALSE(game.server->IsEmpty()) << "the player will be back";
  ComeBack(game);
  NET::Send(PKS_CZ_LEAVE_WORLD{.is_end_game = true});
  EXPECT_TRUE(game.Until([&] { return game.server->IsEmpty(); }));
}

TEST(PracticeTogether, NobodyArrivesInsideAnotherPlayer) {
  Game game;
  game.Play();
  Other ben(game, "阿本"), carl(game, "阿卡", &ben);
  for (Player* one : {&game.Me(), &ben.player, &carl.player}) EnterZone(*one, 1);
  const Point mine = game.Me().to, bens = ben.player.to, carls = carl.player.to;
  for (const float apart : {Distance(mine, bens), Distance(mine, carls), Distance(bens, carls)}) {
    EXPECT_GT(apart, 0.7f);
    EXPECT_LT(apart, 4);
  }
}

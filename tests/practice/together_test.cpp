// Two and more players on one server, and what each of them sees and gets of the others.
#include <gtest/gtest.h>

#include "net/messages/arena.h"
#include "practice/instance.h"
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

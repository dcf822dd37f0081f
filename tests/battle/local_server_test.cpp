#include "dungeon.h"

// Only there in sanitized builds.
extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*,
                                                                                                std::size_t),
                                                                               void (*onFree)(const volatile void*));

namespace {

TEST(LocalBattle, AnswersARequestOneFrameLater) {
  Dungeon dungeon;
  dungeon.Frame();
  dungeon.Move({12, 10});
  dungeon.Frame();
  EXPECT_TRUE(Dungeon::Received<PKS_ZC_FieldObject_MOVE>().empty());
  dungeon.Frame();
  auto moves = Dungeon::Received<PKS_ZC_FieldObject_MOVE>();
  ASSERT_EQ(moves.Count(), 1);
  EXPECT_EQ(moves[0].instance_id, dungeon.Player().Instance_id);
  EXPECT_FLOAT_EQ(moves[0].destination->x, 12);
  EXPECT_FLOAT_EQ(moves[0].duration, 0.6f);  // 300 ms a unit
  dungeon.Run(0.6f);
  EXPECT_EQ(dungeon.Player().Position, Vec2(12, 10));

  dungeon.Move({-3, 10});  // no ground there
  dungeon.Run(0.1f);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_FieldObject_MOVE>().Count(), 1);
  EXPECT_TRUE(Client::NeedSendServer(PKS_ZC_REWARD::messageId));
  EXPECT_FALSE(Client::NeedSendServer(PKS_CZ_CHARACTER_MOVE::messageId));
}

TEST(LocalBattle, AMonsterHuntsStrikesAndDies) {
  Dungeon dungeon;
  Monster& slime = dungeon.Spawn("Slime", {15, 10});
  const int full = dungeon.Player().Nature[NatureType::CAL_HP];
  dungeon.Run(6);
  EXPECT_LT(dungeon.Player().Nature[NatureType::CAL_HP], full);
  EXPECT_TRUE(slime.IsInRange(&dungeon.Player(), 1.1f));
  for (int i = 0; i < 20 && slime.IsAlive(); ++i) {
    dungeon.Cast(111, slime);
    dungeon.Run(0.5f);
  }
  EXPECT_FALSE(slime.IsAlive());
  dungeon.Run(3);
  EXPECT_EQ(dungeon.Map().GetFieldObject(slime.Instance_id), nullptr);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_REWARD>().Count(), 1);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_MONSTER_REMOVE>().Count(), 1);
}

int g_allocations = 0;

TEST(LocalBattle, ATickInWhichNobodyActsAllocatesNothing) {
  if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP();
  Dungeon dungeon({.pets = 2});
  for (int i = 0; i < 50; ++i) dungeon.Spawn("Slime", {40, 40});
  dungeon.Run(5);
  __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++g_allocations; },
                                            [](const volatile void*) {});
  g_allocations = 0;
  dungeon.Run(5);
  EXPECT_EQ(g_allocations, 0);
  dungeon.Move({12, 12});
  dungeon.Run(1);
  EXPECT_GT(g_allocations, 0);
}

}  // namespace

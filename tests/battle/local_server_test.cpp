/*
 * Plays small battles against the in-process server through the Dungeon fixture. A test spawns
 * units or queues requests, lets time pass with Frame or Run, and then reads the collected answers
 * of one packet type or looks straight at the units. Requests take effect as frames pass, so an
 * expectation has to follow the Frame or Run it depends on. Reading answers doesn't consume them:
 * counts keep growing within a test unless it clears the list.
 */
#include "allocations.h"
#include "dungeon.h"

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
  // The player starts at (10, 10), so the way to (12, 10) is 2 units long and takes 2 × 0.3 = 0.6
  // s.
  EXPECT_EQ(moves[0].instance_id, dungeon.Player().Instance_id);
  EXPECT_FLOAT_EQ(moves[0].destination->x, 12);
  EXPECT_FLOAT_EQ(moves[0].duration, 0.6f);  // 300 ms a unit
  dungeon.Run(0.6f);
  EXPECT_EQ(dungeon.Player().Position, Vec2(12, 10));

  dungeon.Move({-3, 10});  // no ground there
  dungeon.Run(0.1f);
  // This is still the answer from above: the refused move adds none.
  EXPECT_EQ(Dungeon::Received<PKS_ZC_FieldObject_MOVE>().Count(), 1);
  EXPECT_TRUE(Client::NeedSendServer(PKS_ZC_REWARD::messageId));
  // A move is answered by the local battle, so it isn't passed on, while a reward is.
  EXPECT_FALSE(Client::NeedSendServer(PKS_CZ_CHARACTER_MOVE::messageId));
}

TEST(LocalBattle, AMonsterHuntsStrikesAndDies) {
  Dungeon dungeon;
  Monster& slime = dungeon.Spawn("Slime", {15, 10});
  const int full = dungeon.Player().Nature[NatureType::CAL_HP];
  dungeon.Run(6);
  EXPECT_LT(dungeon.Player().Nature[NatureType::CAL_HP], full);
  EXPECT_TRUE(slime.IsInRange(&dungeon.Player(), 1.1f));
  // At most 20 casts half a second apart: a slime that doesn't die fails the check below after 10
  // s instead of hanging the test.
  for (int i = 0; i < 20 && slime.IsAlive(); ++i) {
    dungeon.Cast(111, slime);
    dungeon.Run(0.5f);
  }
  EXPECT_FALSE(slime.IsAlive());
  // Gives the map time to drop the body. Reward and removal must each have been sent exactly once
  // by then.
  dungeon.Run(3);
  EXPECT_EQ(dungeon.Map().GetFieldObject(slime.Instance_id), nullptr);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_REWARD>().Count(), 1);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_MONSTER_REMOVE>().Count(), 1);
}

TEST(LocalBattle, FightersDontStandInsideEachOther) {
  constexpr double StandsIn = 0.75;  // from middle to middle
  Dungeon dungeon;
  PlayerChar& player = dungeon.Player();
  std::vector<FieldObject*> fighters{&player};
  // They start 0.1 apart, far closer than 0.75, so the check passes only if they make room for
  // each other.
  for (const float x : {15.0f, 15.1f, 15.2f}) fighters.push_back(&dungeon.Spawn("Slime", {x, 10}));
  // Compares each pair once, since j stays below i.
  const auto expectRoom = [&] {
    for (std::size_t i = 0; i < fighters.size(); ++i)
      for (std::size_t j = 0; j < i; ++j)
        EXPECT_GT(Vec2::GetRange(fighters[i]->Position, fighters[j]->Position), StandsIn) << i << " stands in " << j;
  };
  dungeon.Run(6);
  expectRoom();
  dungeon.Move(fighters.back()->Position);  // it walks into one of them, and stays there
  dungeon.Run(4);
  expectRoom();
  const int life = player.Nature[NatureType::CAL_HP];
  dungeon.Run(4);
  EXPECT_LT(player.Nature[NatureType::CAL_HP], life);  // they go on fighting
}

TEST(LocalBattle, ATickInWhichNobodyActsAllocatesNothing) {
  Dungeon dungeon({.pets = 2});
  // From the player at (10, 10) this is about 42 units away, too far for a hunt to begin and
  // disturb the count.
  for (int i = 0; i < 50; ++i) dungeon.Spawn("Slime", {40, 40});
  // Whatever is set up in the first seconds may allocate, so counting starts after it.
  dungeon.Run(5);
  // Without a working counter the zero below would prove nothing.
  if (!CountAllocations()) GTEST_SKIP();
  g_allocations = 0;
  dungeon.Run(5);
  EXPECT_EQ(g_allocations, 0);
  // The counterpart: a move does allocate, which shows that the counter was running during the
  // quiet seconds.
  dungeon.Move({12, 12});
  dungeon.Run(1);
  EXPECT_GT(g_allocations, 0);
}

// Counts the casts of one skill among all answers so far, so callers compare totals, not what came
// since the last look.
int Casts(int skillId) {
  int count = 0;
  for (auto& cast : Dungeon::Received<PKS_ZC_CHARACTER_SKILL>()) count += cast.skill_id == skillId;
  return count;
}

TEST(LocalBattle, ASkillLocksTheOthersAndCoolsDown) {
  Dungeon dungeon;
  Monster& rock = dungeon.Spawn("Rock", {12, 10});
  dungeon.Cast(1101, rock);
  dungeon.Cast(1102, rock);  // its animation still plays
  dungeon.Run(0.3f);
  EXPECT_EQ(Casts(1101), 1);
  EXPECT_EQ(Casts(1102), 0);
  dungeon.Cast(1101, rock);  // not ready, but it locks the others again
  dungeon.Cast(1102, rock);
  dungeon.Run(0.3f);
  // The sum is still the single 1101 from the start: the refused 1101 kept 1102 from being cast as
  // well.
  EXPECT_EQ(Casts(1101) + Casts(1102), 1);
  // The lock has run out by now, so of the three requests for 1102 this is the one counted below.
  dungeon.Cast(1102, rock);
  dungeon.Cast(2101, rock);  // not the player's
  // Long enough for 1101 to be ready again, which makes its second cast below count.
  dungeon.Run(2);
  dungeon.Cast(1101, rock);
  dungeon.Run(0.3f);
  EXPECT_EQ(Casts(1101), 2);
  EXPECT_EQ(Casts(1102), 1);
  EXPECT_EQ(Casts(2101), 0);
}

TEST(LocalBattle, AChangedClockOfTheDeviceFreezesNothing) {
  Dungeon dungeon;
  Monster& rock = dungeon.Spawn("Rock", {12, 10});
  dungeon.Cast(1101, rock);
  dungeon.Run(3);
  // Sets the device's clock far back after the cool-down has passed in battle time. If readiness
  // were measured by that clock, the skill would seem to have been used in the future and the
  // second cast would be refused.
  dungeon.clock.unixTicks -= 864'000'000'000;
  dungeon.Cast(1101, rock);
  dungeon.Run(0.1f);
  EXPECT_EQ(Casts(1101), 2);
}

TEST(LocalBattle, TheEndPaysForEveryMonsterOnce) {
  Dungeon dungeon;
  dungeon.Spawn("Rock", {30, 30});
  dungeon.Spawn("Rock", {31, 30});
  Monster& dead = dungeon.Spawn("Slime", {32, 30});
  dungeon.Frame();
  // Dead before the end comes, so it must not be paid a second time by it.
  dead.CalcHit(Util::TYPE::PC, dungeon.Player().Instance_id, 9999);
  Monster& flying = dungeon.Spawn("Slime", {12, 10});
  dungeon.Frame();
  // Thrown first and then killed, so that the end arrives while its death in the air is still
  // unsettled.
  dungeon.Player().KnockFly(&flying, 2);
  flying.CalcHit(Util::TYPE::PC, dungeon.Player().Instance_id, 9999);
  ServerEntry::inst().Client->Read(Client::DUNGEON_END, "");
  dungeon.Run(0.2f);
  // Two living rocks, the slime that died on the ground and the one that died in flight: 2 + 1 + 1
  // = 4.
  EXPECT_EQ(Dungeon::Received<PKS_ZC_REWARD>().Count(), 4);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_DERIVE_REMOVE>().Count(), 3);
  const Vec2 place = dungeon.Player().Position;
  // After the end the battle takes no more moves, so the player keeps his place.
  dungeon.Move({20, 20});
  dungeon.Run(1);
  EXPECT_EQ(dungeon.Player().Position, place);
}

TEST(LocalBattle, AnAnswerMayEndOrReplaceTheBattle) {
  for (bool again : {false, true}) {
    Dungeon dungeon;
    // Static, so that the lambda below can read it without a capture. It is assigned separately
    // because a static initializer would run only in the first of the two passes.
    static bool startAgain;
    startAgain = again;
    // The handler tears the battle down, or puts a new one in its place, while the old one is
    // still handing out its answers. The server must not go on with what was released.
    Client::OnClientResponse = [](std::uint32_t, std::string_view) {
      ServerEntry::inst().Release();
      if (startAgain) ServerEntry::inst().Start(DataListManager::inst.GetData("Zone", 101));
    };
    dungeon.Spawn("Rock", {30, 30});
    dungeon.Spawn("Rock", {31, 30});
    dungeon.Run(0.2f);
    EXPECT_EQ(ServerEntry::inst().IsStart, again);
  }
}

TEST(LocalBattle, PetsFollowAndShareTheMonsters) {
  Dungeon dungeon({.pets = 2});
  dungeon.Run(0.1f);
  Pet &first = *dungeon.Map().PetList.EntryAt(0).value, &second = *dungeon.Map().PetList.EntryAt(1).value;
  for (int i = 0; i < 20; ++i) {
    // The player jumps between x = 40 and x = 20 in each step. A tenth of a second is too short to
    // walk 20 units, so the pets have to be set down beside him.
    dungeon.Player().Position = {i % 2 ? 20.0f : 40.0f, 10};
    dungeon.Run(0.1f);
    for (const Pet* pet : {&first, &second}) {  // beside the player, not in it
      EXPECT_LT(Vec2::GetRange(pet->Position, dungeon.Player().Position), 1.5);
      EXPECT_GT(Vec2::GetRange(pet->Position, dungeon.Player().Position), 0.8);
    }
  }
  // The last jump ended at x = 20, so this is an ordinary walk of 6 units, 1.8 s at 0.3 s a unit,
  // and the pets have to follow on foot.
  dungeon.Move({26, 10});
  dungeon.Run(4);
  EXPECT_LT(Vec2::GetRange(first.Position, dungeon.Player().Position), 2);
  dungeon.Spawn("Rock", {28, 10});
  dungeon.Spawn("Rock", {28, 12});
  dungeon.Run(0.5f);
  // A TargetId of 0 means no target. With two rocks in reach, each pet must take its own.
  EXPECT_NE(first.TargetId, 0);
  EXPECT_NE(second.TargetId, 0);
  EXPECT_NE(first.TargetId, second.TargetId);
}

// The game stops a unit whose target is gone.
TEST(LocalBattle, APetDoesntRunAfterAFallenTarget) {
  Dungeon dungeon({.pets = 1});
  dungeon.Run(0.1f);
  Pet& pet = *dungeon.Map().PetList.EntryAt(0).value;
  Monster& rock = dungeon.Spawn("Rock", {12, 10});
  dungeon.Run(0.5f);
  // Keeps the pet busy with a skill while its target falls, so that it still holds the target's id
  // afterwards.
  pet.ChangeState(Util::CharacterState::SKILL, true);
  dungeon.Frame();
  rock.ChangeState(Util::CharacterState::DEAD, true);
  dungeon.Run(0.5f);
  // The precondition of the test: the pet still remembers the fallen rock.
  EXPECT_EQ(pet.TargetId, rock.Instance_id);
  // Only the ways taken from here on are examined.
  Dungeon::answers.clear();
  dungeon.Move({20, 10});
  dungeon.Run(2);
  int ways = 0;
  // The increment in the condition counts the pet's moves and is true from the first one on, so
  // each of them is checked.
  for (auto& move : Dungeon::Received<PKS_ZC_FieldObject_MOVE>())
    if (move.instance_id == pet.Instance_id && ++ways) EXPECT_EQ(move.target_id, 0);
  // Without a single move the loop would have checked nothing.
  EXPECT_GT(ways, 0);
}

}  // namespace

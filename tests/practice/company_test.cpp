/*
 * Checks the company and the monsters of the practice server by letting a world run and looking at
 * where units stand, whom they aim at and who falls. Some tests build a bare Server and move time
 * themselves with World::Step. Those that need a player with a connection use Game, send messages
 * as the client would and wait for the answers.
 */
#include "practice/company.h"

#include "game.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/room.h"

using namespace practice;

TEST(PracticeCompany, IsTheSameAtEveryStart) {
  Server first({0, 0, 0}, {}), second({0, 0, 0}, {});
  std::set<std::string> names;
  for (Player* one : Company(first.GetWorld())) {
    const Player* again = Somebody(second.GetWorld(), one->Uid());
    ASSERT_TRUE(again);
    EXPECT_EQ(std::tie(again->name, again->character->job, again->level, again->power),
              std::tie(one->name, one->character->job, one->level, one->power));
    EXPECT_TRUE(Worn(*one, 0));
    names.insert(one->name);
  }
  EXPECT_EQ(names.size(), CompanySize);
  const auto ranks = Everybody(first.GetWorld());
  // This holds only while Everybody lists the strongest first, since front is compared with back.
  EXPECT_GT(ranks.front()->power, 3 * ranks.back()->power);
}

TEST(PracticeCompany, FollowsIntoAnInstanceAndFightsThere) {
  struct Hunt : Instance {
    int fallen = 0;
    void Arrived(Player& me) override {
      Spawn(*world, 5001, zone, me.to).harmless = true;
      Summon(*world, CompanyNear(*world, 50, 1)[0]->Uid(), zone, me.to).follows = me.id;
    }
    // The comparison adds 1 for a fall by a unit of the kind PLAYER and 0 for any other. The test
    // orders no attack by its own player, so the one fall expected below is the companion's work.
    void Fell(Unit&, Unit& by) override { fallen += by.kind == Unit::PLAYER; }
  };
  constexpr int WolfHill = 104;
  Game game;
  const auto town = game.Play();
  game.Next<PKS_ZC_NPC_INFOList>();
  const Point before = game.Me().to;
  Hunt& hunt = Open<Hunt>(game.There(), WolfHill);
  // The number is copied because leaving removes the instance, after which the reference to the
  // hunt must not be used.
  const int zone = hunt.zone;
  EnterDungeon(game.Me(), hunt, {.DungeonId = 1004});
  EXPECT_EQ(game.Next<PKS_ZC_ENTER_DUNGEON>().myself->info->zoneID, WolfHill);
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = WolfHill});
  EXPECT_EQ(game.Next<PKS_ZC_REWARD>().OwnerId, game.Me().id);
  EXPECT_EQ(hunt.fallen, 1);

  NET::Send(PKS_CZ_LEAVE_DUNGEON{});
  EXPECT_EQ(game.Arrive().zoneID, town.zoneID);
  EXPECT_EQ(Distance(game.Me().to, before), 0);
  EXPECT_TRUE(game.There().instances.empty());
  EXPECT_TRUE(game.There().In(zone).empty());
}

TEST(PracticeCompany, StandsAroundAFoeAndNotInEachOther) {
  constexpr int Town = 1;
  Server server({0, 0, 0}, {});
  World& world = server.GetWorld();
  Monster& foe = Spawn(world, 5001, Town, {0, 0}, 100'000);
  foe.harmless = true;
  std::vector<Companion*> party;
  for (Player* one : CompanyNear(world, 50, 4)) {
    party.push_back(&Summon(world, one->Uid(), Town, {1, -9}));
    // All four start on the same spot, so they have to spread out by themselves before the
    // distances are compared.
    world.Place(*party.back(), Town, {1, -9});
  }
  for (int step = 0; step < 100; ++step) {  // there are houses between
    world.Step(0.1);
    for (const Companion* one : party) EXPECT_TRUE(world.GroundOf(Town).Free(one->At(world.now))) << step;
  }
  EXPECT_LT(foe.hp, foe.maxHp);
  for (Companion* one : party)
    for (Companion* other : party) EXPECT_TRUE(one == other || Distance(one->to, other->to) > 1);
  const int first = foe.target;
  for (int step = 0; step < 30; ++step) {
    world.Step(0.1);
    EXPECT_EQ(foe.target, first) << "it keeps to one of them instead of turning to each blow";
  }
}

TEST(PracticeMonsters, StandBesideTheirFoeAndBesideEachOther) {
  constexpr int Slime = 5001, Pack = 5;
  constexpr double Tick = 0.05, Moment = 1.5;
  Game game;
  game.PlayVeteran();
  World& world = game.There();
  Player& me = game.Me();
  ASSERT_TRUE(game.Until([&] { return me.arrived; }));
  std::vector<Monster*> pack;
  for (int i = 0; i < Pack; ++i) {
    pack.push_back(&Spawn(world, Slime, me.zone, me.to, 1000));
    pack.back()->attack = 1;  // nobody falls
  }
  for (const bool fights : {false, true}) {
    // The first round has the player as a bystander and the pack idle, the second has it as a foe.
    // The pack must spread out in both, but strike only in the second.
    me.side = fights ? 0 : Bystanders;
    for (Monster* one : pack) world.Place(*one, me.zone, me.to);
    std::map<const Monster*, double> stood;  // in others, until now
    for (double passed = 0; passed < 5; passed += Tick) {
      game.Step(Tick);
      for (const Monster* one : pack) {
        const bool stands = !one->Walks(world.now) && IsCrowded(world, *one);
        // Only an unbroken stay counts: one step of walking or of standing free sets it back to 0.
        // At 0.05 a step, about 30 crowded steps in a row reach the limit of 1.5.
        stood[one] = stands ? stood[one] + Tick : 0;
        ASSERT_LT(stood[one], Moment) << fights;
      }
    }
    EXPECT_EQ(std::ranges::any_of(pack, [](const Monster* one) { return one->nextBlow > 0; }), fights);
  }
}

TEST(PracticeMonsters, SqueezeInWhereThereIsLittleRoomRatherThanStandInAnother) {
  constexpr int Slime = 5001, Meadow = 2;
  constexpr float Arm = 1.6f, Ring = 1.36f;
  Server server({0, 0, 0}, {});
  World& world = server.GetWorld();
  const int zone = Open<Instance>(world, Meadow).zone;  // with nobody else there
  const auto spawnAround = [&](float degrees) -> Monster& {
    const float angle = degrees * 3.14159f / 180;
    return Spawn(world, Slime, zone, {Ring * std::cos(angle), Ring * std::sin(angle)});
  };
  const Monster& foe = Spawn(world, Slime, zone, {0, 0});
  // The five leave gaps of 77, 77, 74, 55 and 77 degrees. Even in the middle of the widest, a
  // neighbour is 38.5 degrees away, which is about 0.9 on this ring. The last one starts at 0,
  // just 32 degrees from the first.
  for (const float degrees : {32, 109, 186, 260, 315}) spawnAround(degrees);
  Monster& last = spawnAround(0);
  ASSERT_TRUE(IsCrowded(world, last));
  EXPECT_FALSE(TakePlace(world, last, foe, Arm));
  EXPECT_GE(GapAt(world, zone, last.Goal(), last), Brush);
}

TEST(PracticeVeteran, IsMadeOnceAndIsStrong) {
  Game game;
  const auto info = game.PlayVeteran().myself->info;
  EXPECT_EQ(info->level, 60);
  EXPECT_NE(info->dummyBLWeapon, game.Me().Job().Int("PreviewWeaponL"));
  EXPECT_GT(Held(game.Me(), Diamonds), 10'000);
  // A second login under the same name must find the veteran that is there and not add another.
  game.Connect();
  EXPECT_EQ(game.Login("veteran").character_list.size(), 1u);
}

// The map of a local battle: who is found where, who may fight whom, and when monsters come.
#include "base/format.h"
#include "base/log.h"
#include "dungeon.h"
#include "project_folder.h"

namespace {

using Util::PVPType;
using Util::TYPE;

// Finds one rock at an offset from (30, 30); its radius is 0.5.
struct Place {
  // Added to (30, 30) to give the rock's position.
  Vec2 offset;
  // Whether each of the three shapes is expected to find the rock there.
  bool square, cross, pan;
};

TEST(BattleMap, FindsUnitsByTheShapeOfAnArea) {
  // Square and pan look up (0, 1), range 5, width 4 (which counts as 1 to each side), opening 90 degrees.
  const Place places[] = {
      {{0, 3}, true, false, true},         {{1.4f, 3}, true, false, true},     {{1.6f, 3}, false, false, true},
      {{0, 5.4f}, true, false, false},     {{0, 5.6f}, false, false, false},   {{0, -0.4f}, true, true, true},
      {{0, -3}, false, true, false},       {{3, 0}, false, true, false},       {{-3, 0}, false, true, false},
      {{3.5f, 3.3f}, false, false, false}, {{3.3f, 3.5f}, false, false, true},
  };
  Dungeon dungeon;
  ServerFieldMap& map = dungeon.Map();
  Monster& rock = dungeon.Spawn("Rock", {30, 30});
  for (const Place& place : places) {
    SCOPED_TRACE(place.offset.ToString());
    rock.Position = Vec2(30, 30) + place.offset;
    const PlayerChar& player = dungeon.Player();
    // The bool stands for a count of 1 or 0. The rock's radius widens the square: x = 1.4 lies
    // within 1 + 0.5 and is hit, 1.6 isn't; y = 5.4 lies within 5 + 0.5, 5.6 doesn't; y = -0.4
    // still touches the near edge. The direction (0, 2) shows that it needn't have length 1.
    EXPECT_EQ(map.GetEnemyInSqure(player, {30, 30}, {0, 2}, 5, 4, -1, 9).Count(), place.square);
    // The cross leaves out the arm ahead: (0, 3) isn't found, while (0, -3), (3, 0) and (-3, 0)
    // are.
    EXPECT_EQ(map.GetEnemyInCross(player, {30, 30}, {0, 2}, 5, 4, -1, 9).Count(), place.cross);
    // The pan goes by the rock's middle: 5.4 is beyond its range of 5. With 45 degrees to each
    // side, (3.3, 3.5) at about 43 degrees is inside and (3.5, 3.3) at about 47 is outside. At (0,
    // -0.4) the rock is behind, but it covers the starting point and is found.
    EXPECT_EQ(map.GetEnemyInPan(player, {30, 30}, {0, 2}, 5, 90, -1, 9).Count(), place.pan);
    // The id before the last argument is left out of the search; -1 leaves out nobody.
    EXPECT_EQ(map.GetEnemyInPan(player, {30, 30}, {0, 2}, 5, 90, rock.Instance_id, 9).Count(), 0);
  }
  rock.Position = {30, 33};
  // The rock finds itself: a unit counts as its own ally unless its id is excluded.
  EXPECT_EQ(map.GetAllyInPan(rock, {30, 30}, {0, 1}, 5, 30, -1, 9).Count(), 1);
  EXPECT_EQ(map.GetAllyInSqure(rock, {30, 30}, {0, 1}, 5, 4, -1, 9).Count(), 1);
  EXPECT_EQ(map.GetNearestFieldObjectInRange({30, 30}, 0, TYPE::MONSTER), nullptr);
  // The distance is exactly 3, and the edge of the range still counts.
  EXPECT_EQ(map.GetNearestFieldObjectInRange({30, 30}, 3, TYPE::MONSTER), &rock);
  EXPECT_TRUE(map.GetFieldObjectInRange({30, 30}, 99, TYPE::TRIGGER, -1, 9).empty());
  // A bare FieldObject belongs to no side, so it has no enemies even with the whole map in range.
  FieldObject nobody;
  EXPECT_TRUE(map.GetEnemyInRange(nobody, {30, 30}, 99, -1, 9, true).empty());
}

TEST(BattleMap, EnemiesAreThoseOfTheOtherSide) {
  Dungeon dungeon({.pets = 2});
  ServerFieldMap& map = dungeon.Map();
  Monster& rock = dungeon.Spawn("Rock", {12, 10});
  dungeon.Spawn("Rock", {13, 10});
  EXPECT_EQ(map.GetEnemyInRange(dungeon.Player(), {10, 10}, 9, -1, 9, true).Count(), 2);
  // The last number limits how many are returned: both rocks are in range, but one comes back.
  EXPECT_EQ(map.GetEnemyInRange(dungeon.Player(), {10, 10}, 9, -1, 1, true).Count(), 1);
  // A monster's enemies are the player and his two pets.
  EXPECT_EQ(map.GetEnemyInRange(rock, {10, 10}, 9, -1, 9, true).Count(), 3);
  // The player himself and his two pets, since no id is excluded here. The rock below excludes
  // itself, which leaves the other one.
  EXPECT_EQ(map.GetAllyInRange(dungeon.Player(), {10, 10}, 9, -1, 9, true).Count(), 3);
  EXPECT_EQ(map.GetAllyInRange(rock, {10, 10}, 9, rock.Instance_id, 9, true).Count(), 1);
}

// Nobody gets to one that stands beside the ground, if only by a hair.
TEST(BattleMap, MonstersAppearOnTheGround) {
  const std::string content = ProjectFolder() + "/content";
  Dungeon(content, {});  // reads the tables
  // The order matters: the row goes in after the content's tables have been read and before the
  // dungeon that uses it is built.
  Dungeon::Table("ZoneMonster", R"(<r id="1" zoneName="Mine1" monsterName="Slime" max="300" Members="300" regen="0"
    genTime="0" genRange="1" genPosX="-36" genPosZ="31" regenType="0"/>)");
  Dungeon dungeon(content, {});
  dungeon.Frame();
  // The limit must be at least 300 here, or the count below would fall short.
  const auto slimes = dungeon.Map().GetFieldObjectInRange({-36, 31}, 9, TYPE::MONSTER, -1, 300);
  EXPECT_EQ(slimes.Count(), 300);
  for (const auto& slime : slimes) {
    // Turns the position into the cell it is rounded to. With 300 monsters spread around one
    // point, a place beside the ground would hardly stay unnoticed.
    const Cell cell = Cell::At(slime->Position);
    EXPECT_TRUE(dungeon.Map().IsWalkableAt(cell.x, cell.y, false)) << slime->Position.ToString();
  }
}

TEST(BattleMap, PlayersFightByTheRuleOfTheMap) {
  Dungeon dungeon;
  PlayerChar one, two;
  // The pet belongs to the first player, so for the second one it is as much an enemy as its
  // owner.
  Pet pet(one);
  Monster monster;
  // Puts the two players in different camps, which is what the Camp rule looks at.
  two.Camp = Util::CampType::Royal;
  struct Rule {
    PVPType type;
    // The answers expected between the two players, and between the first one and his own pet. A
    // rule may allow both hitting and helping, as CampFamily does.
    bool hitsOther, hitsOwnPet, helpsOther;
  };
  for (const Rule& rule : {Rule{PVPType::None, false, false, false}, Rule{PVPType::Camp, true, false, false},
                           Rule{PVPType::CampFamily, true, false, true}, Rule{PVPType::Family, false, false, false},
                           Rule{PVPType::Person, true, false, false}, Rule{PVPType::Server, false, false, true}}) {
    SCOPED_TRACE(int(rule.type));
    ServerFieldMap& map = dungeon.Map();
    map.PVPType = rule.type;
    EXPECT_EQ(Skill::CanHit(one, two, map), rule.hitsOther);
    EXPECT_EQ(Skill::CanHit(two, pet, map), rule.hitsOther);  // a pet stands for its owner
    EXPECT_EQ(Skill::CanHit(one, pet, map), rule.hitsOwnPet);
    EXPECT_EQ(Skill::CanHelp(one, two, map), rule.helpsOther);
    // A monster can't be helped, whatever the rule.
    EXPECT_FALSE(Skill::CanHelp(one, monster, map));
  }
}

TEST(BattleMap, OneMonsterDecidesInEachTick) {
  Dungeon dungeon;
  // They stand at (14, 9), (14, 10) and (14, 11), all near enough to notice the player from the
  // start, so the delay between them comes from the turns they take.
  for (int i = 0; i < 3; ++i) dungeon.Spawn("Slime", {14, 9.0f + i});
  std::string order;
  for (int i = 0; i < 80 && order.size() < 3; ++i) {
    int hunting = 0;
    dungeon.Frame();
    for (auto& [id, monster] : dungeon.Map().MonsterList) hunting += monster->TargetId != 0;
    // Adds the number of hunters whenever it has grown past the digits written so far. One new
    // hunter at a time gives 1, 2, 3; two in the same frame would put a 2 first.
    if (hunting > int(order.size())) order += std::to_string(hunting);
  }
  EXPECT_EQ(order, "123");
}

// Counts what is in the map's list, so a dead monster still counts until it has been removed.
int Alive(Dungeon& dungeon) { return dungeon.Map().MonsterList.Count(); }
void KillAll(Dungeon& dungeon) {
  for (auto& [id, monster] : dungeon.Map().MonsterList) monster->CalcHit(TYPE::PC, 1, 1'000'000);
}

TEST(SpawnPoint, FillsUpOnceOrForEver) {
  // The placeholders are regen and Members: whether the point fills up again, and how many come in
  // one wave.
  const char* row = R"(<r id="1" zoneName="Cave" monsterName="Rock" max="3" regen="{0}" genTime="1000" genRange="1"
                        genPosX="40" genPosZ="40" Members="{1}"/>)";
  {
    Dungeon dungeon({.spawnPoints = Format(row, 0, 3)});
    // genTime is in milliseconds: at 0.9 s nobody is there yet, at 1.9 s the whole wave of three
    // is.
    dungeon.Run(0.9f);
    EXPECT_EQ(Alive(dungeon), 0);
    dungeon.Run(1);
    EXPECT_EQ(Alive(dungeon), 3);
    KillAll(dungeon);
    // With regen 0 the dead aren't replaced, however long one waits.
    dungeon.Run(6);
    EXPECT_EQ(Alive(dungeon), 0);
  }
  Dungeon dungeon({.spawnPoints = Format(row, 1, 1)});
  // One monster a second: 1, 2 and 3 after 1.1, 2.2 and 3.3 s. The fourth wave finds the limit of
  // 3 reached and adds nobody.
  for (int alive : {1, 2, 3, 3}) {
    dungeon.Run(1.1f);
    EXPECT_EQ(Alive(dungeon), alive);
  }
  KillAll(dungeon);
  // With regen 1 the point fills up to its limit again after the deaths.
  dungeon.Run(8);
  EXPECT_EQ(Alive(dungeon), 3);
}

TEST(SpawnPoint, WaitsForRewardsConditionsAndTheWarning) {
  Dungeon dungeon({.place = {30, 30},
                   .spawnPoints = R"(
    <r id="1" zoneName="Cave" monsterName="Rock" max="2" genTime="100" genRange="0" genPosX="40" genPosZ="40" Members="2" regen="0"/>
    <r id="2" zoneName="Cave" monsterName="SlimeKing" max="1" genTime="1000" genRange="0" genPosX="50" genPosZ="50" regen="0"
       regenType="0" NeedKill="x:1|1:2|7" TrapsRange="5"/>
    <r id="3" zoneName="Cave" monsterName="Rock" max="1" genTime="100" genRange="0" genPosX="-9" genPosZ="-9" regen="0"/>)",
                   .rewards = false});
  // In NeedKill only 1:2 can be read, which asks for two kills from point 1.
  EXPECT_EQ(LoggedErrors(), 3);  // two damaged conditions, and a point without ground
  dungeon.Run(2);
  // The rocks would be due after 0.1 s, but without their rewards they don't come.
  EXPECT_EQ(Alive(dungeon), 0);
  PKS_ZC_DUNGEON_MONSTER_REWARDS rewards;
  // One entry for each rock of point 1. The numbers differ, so that the order of payment can be
  // checked below.
  for (int number : {11, 22})
    rewards.monsterRewardList.push_back({.monsterTypeId = 5003, .itemList = {{.RewardId = number, .Number = 1}}});
  ServerEntry::inst().SetRewards(rewards);
  dungeon.Run(1);
  EXPECT_EQ(Alive(dungeon), 2);
  // These two kills also meet the condition of the boss's point.
  KillAll(dungeon);
  dungeon.Run(3);
  auto paid = Dungeon::Received<PKS_ZC_REWARD>();
  ASSERT_EQ(paid.Count(), 2);
  EXPECT_EQ(paid[0].RewardId[0], 11);
  EXPECT_EQ(paid[1].RewardId[0], 22);

  dungeon.Run(5);
  EXPECT_EQ(Alive(dungeon), 0);  // nobody is near
  // From (30, 30) the boss's point is about 28 units away; from here it is about 2.8, within its
  // TrapsRange of 5.
  dungeon.Player().Position = {48, 48};
  dungeon.Run(0.5f);
  // The warning goes out first and genTime runs after it: at 0.5 s there is only the warning, at
  // 1.5 s the boss.
  EXPECT_EQ(Dungeon::Received<PKS_ZC_BOSSWORNING>().Count(), 1);
  EXPECT_EQ(Alive(dungeon), 0);
  dungeon.Run(1);
  EXPECT_EQ(Alive(dungeon), 1);
}

TEST(SpawnPoint, ALargerWaveStillKeepsToItsLimit) {
  // Members is 1, so one more makes a wave of 2, while nine more would make 10 and are cut to the
  // limit of 3.
  for (auto [more, alive] : {std::pair{1, 2}, {9, 3}}) {
    Dungeon dungeon({.spawnPoints = R"(<r id="1" zoneName="Cave" monsterName="Rock" max="3" regen="1" genTime="1000"
                                         genRange="1" genPosX="40" genPosZ="40" Members="1"/>)"});
    dungeon.Frame();
    dungeon.Map().monsterRegenList.At(1)->IncreaseSummonCount(more);
    dungeon.Run(1.1f);
    EXPECT_EQ(Alive(dungeon), alive) << more;
  }
}

TEST(BattleMap, AWayOverOpenGroundNeedsNoCorners) {
  Dungeon dungeon;
  const List<Cell> way{{1, 1}, {2, 1}, {3, 1}, {3, 2}, {3, 3}};
  // Gives the indices of the cells that may be left out between the start and the last cell, here
  // all but the two ends.
  EXPECT_EQ(dungeon.Map().CheckDirect(0, way), (List<int>{1, 2, 3}));
  // The cell after index 3 is already the last one, so there is nothing to leave out.
  EXPECT_TRUE(dungeon.Map().CheckDirect(3, way).empty());
  // No straight way exists off the ground, so no corner may be dropped there.
  const List<Cell> outside{{-9, 1}, {-9, 5}, {-9, 9}};
  EXPECT_TRUE(dungeon.Map().CheckDirect(0, outside).empty());
}

TEST(BattleMap, AWayLeadsAroundTheTrees) {
  Dungeon dungeon(ProjectFolder() + "/content", {.zone = "WolfHill"});
  const Vec2 from{-10, 12};
  for (const Vec2 to : {Vec2{8, -8}, Vec2{10, -6}}) {  // the second a step off the ground
    const List<Vec2> way = dungeon.Map().GetPath(from, to, false);
    // More than the two ends, so the way does bend somewhere.
    ASSERT_GT(way.Count(), 2);
    EXPECT_EQ(way.front(), from);
    EXPECT_EQ(way.back(), to);
    // Checks each leg but the last, since the goal itself may lie off the ground.
    for (int i = 1; i + 1 < way.Count(); ++i)
      EXPECT_TRUE(dungeon.Map().IsDirect(Cell::At(way[i - 1]), Cell::At(way[i]), false)) << i;
  }
}

}  // namespace

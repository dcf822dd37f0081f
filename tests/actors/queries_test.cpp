/*
 * Asks CharacterManager two kinds of questions about a small set of actors: who may hit whom under
 * the rules of a map, and who is nearest within a range or a sector. The answers come from the
 * actors' camps, owners and places, so a frame has to pass after the messages before anything is
 * asked.
 */
#include "actors/zone.h"
#include "scene/map_manager.h"

using Util::CampType;
using Util::PVPType;

TEST(ActorQueries, TheMapDecidesWhoMayHitWhom) {
  Zone zone;
  zone.Enter(30);
  zone.Enter(31);
  zone.Spawn(20);
  zone.Receive(PKS_ZC_PET_SIMPLE_INFO{
      .petInfo = {
          {.instance_id = 40, .type_id = 40001001, .hp = 1, .hp_max = 1, .pos = {{}}, .owner_instance_id = 31}}});
  zone.Frame();
  zone[Zone::Me].Info->Camp = zone[30].Info->Camp = CampType::Freedom;
  zone[31].Info->Camp = CampType::Royal;
  zone[31].Info->MainID = 5;

  // The player against a friend, an enemy, the enemy's pet and a monster; the monster against the player.
  const struct {
    PVPType map;
    std::array<bool, 5> may;
  } cases[] = {
      {PVPType::None, {false, false, false, true, true}},     {PVPType::Camp, {false, true, true, true, true}},
      {PVPType::CampFamily, {false, true, true, true, true}}, {PVPType::Family, {false, false, false, false, false}},
      {PVPType::Person, {true, true, true, true, true}},      {PVPType::Server, {false, true, true, true, false}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(static_cast<int>(c.map));
    MapManager::PVPType = c.map;
    // The order matches the first four columns of the table. Actor 40 belongs to 31 and in each
    // row fares as its owner does.
    const int targets[] = {30, 31, 40, 20};
    for (int i = 0; i < 4; ++i) EXPECT_EQ(CharacterManager::CanHit(&zone[Zone::Me], &zone[targets[i]]), c.may[i]) << i;
    // The fifth column is the way back. It differs from the fourth on a Server map, where the
    // player may hit the monster but not the reverse.
    EXPECT_EQ(CharacterManager::CanHit(&zone[20], &zone[Zone::Me]), c.may[4]);
  }
  EXPECT_FALSE(CharacterManager::CanHit(&zone[40], &zone[31]));  // nobody's pet hits its owner …
}

TEST(ActorQueries, NearestOnes) {
  Zone zone;
  zone.Spawn(20, {0, 3});
  zone.Spawn(21, {2, 0});
  zone.Receive(PKS_ZC_NPC_INFO{.instance_id = 50, .npcName = "ZhenZhang", .x = 1, .y = 0});
  zone.Frame();
  using namespace CharacterManager;
  EXPECT_EQ(GetNearestEnemyInRange({}, 10)->Info->id, 21);
  EXPECT_FALSE(GetNearestEnemyInRange({}, 2));  // the distance itself is too little
  EXPECT_EQ(GetNearestNPCInRange({}, 10)->Info->id, 50);
  base::List<int> found;
  // 90 degrees is the whole sector, 45 to either side. Seen along {0, 1}, monster 21 stands at a
  // right angle and is left out though it is nearer.
  EXPECT_EQ(GetNearestEnemyInRangeInPan({}, {0, 1}, 10, 90, found)->Info->id, 20);
  EXPECT_EQ(found, base::List<int>{20});
  found.clear();
  // Along {1, 1} both stand at exactly 45 degrees, so the edge belongs to the sector.
  EXPECT_EQ(GetNearestEnemyInRangeInPan({}, {1, 1}, 10, 90, found)->Info->id, 21);
  EXPECT_EQ(found, (base::List<int>{20, 21}));  // not only ever nearer ones
  found.clear();
  EXPECT_EQ(GetNearestEnemyInRangeInPan({}, {1, 0.9f}, 10, 180, found)->Info->id, 21);
  EXPECT_EQ(found.Count(), 2);
  EXPECT_NEAR(AngleBetween({1, 0}, {0, 1}), 90, 1e-6);
  EXPECT_TRUE(IsDistanceInRange(&zone[Zone::Me], &zone[21], 3));
  EXPECT_FALSE(IsDistanceInRange(&zone[Zone::Me], &zone[21], 2.5f));
}

/*
 * Tests the arithmetic that works on numbers from tables: stats derived from a base and a ratio,
 * plane geometry, and lists of pairs in a cell. Each test builds its own values and needs no
 * table, so their order doesn't matter.
 */
#include "config/nature.h"
#include "config/geometry.h"
#include "config/parse.h"

using enum NatureType;

TEST(Nature, DerivesStatsFromBaseAndRatio) {
  struct Case {
    int base, ratio, derived;
  };
  // The ratio counts ten-thousandths, and the result is cut toward zero: 7 at -5000 is 3.5 and
  // gives 3, -7 at 5000 is -10.5 and gives -10. The first case gives 28 where exact arithmetic has
  // 25 + 4 = 29, so a change in the order or precision of the calculation shows here. The last
  // would be 4000000000 and stops at the largest int.
  for (auto [base, ratio, derived] : {Case{25, 1600, 28},
                                      {45, 4000, 62},
                                      {50, 8200, 90},
                                      {100, 2500, 125},
                                      {3, 3333, 3},
                                      {7, -5000, 3},
                                      {-7, 5000, -10},
                                      {2000000000, 10000, 2147483647}}) {
    Util::Nature nature;
    nature.Set(EFF_ATK_VALUE, base);
    nature.Set(EFF_ATK_RATIO, ratio);
    EXPECT_EQ(nature[PRO_ATK], derived) << base << " " << ratio;
  }
  // For speed the ratio is taken away: 600 at 2000 is 600 - 120 = 480. Nothing stops it at zero,
  // as 5 at 20000 gives -5.
  for (auto [base, ratio, derived] : {Case{600, 2000, 480}, {600, -2000, 720}, {600, 10000, 0}, {5, 20000, -5}}) {
    Util::Nature nature;
    nature.Set(EFF_MOVING_SPEED_RATIO, ratio);
    nature.Set(speed, base);  // a derived stat writes its base
    EXPECT_EQ(nature[speed], derived) << base << " " << ratio;
    EXPECT_EQ(nature[EFF_MOVING_SPEED_VALUE], base);
  }
}

TEST(Nature, TakesNumbersFromTables) {
  Util::Nature nature;
  // SetNatureValue adds and SetValue replaces. Keys 1 and 35 write the same base, so 10 and 5 make
  // 15 here but 5 further down. Key 36 is the ratio: 10000 doubles 15 to 30, and -10000 brings it
  // back to 0.
  nature.SetNatureValue(1, 10);
  nature.SetNatureValue(35, 5);
  EXPECT_EQ(nature[PRO_MAX_HP], 15);
  nature.SetNatureValue(36, 10000);
  EXPECT_EQ(nature.GetValue(1), 30);
  nature.SetNatureValue(36, -10000);
  EXPECT_EQ(nature.GetValue(1), 15);
  nature.SetValue(1, 10);
  nature.SetValue(35, 5);
  EXPECT_EQ(nature[PRO_MAX_HP], 5);
  nature.SetValue(98, 3);
  nature.SetValue(32, -4);
  EXPECT_EQ(nature[EFF_SKILL16_LEVEL], 3);
  EXPECT_EQ(nature[CAL_HP], -4);
  // Keys outside the range are ignored when written and read as 0; 98, just below 99, still works.
  for (int key : {0, 99, -1}) {
    nature.SetValue(key, 1);
    nature.SetNatureValue(key, 1);
    EXPECT_EQ(nature.GetValue(key), 0);
  }
}

TEST(Geometry, FindsWhereACircleCutsAWay) {
  const Vec2 middle(0, 0);
  EXPECT_TRUE(MATH::IntersectSegment(middle, 1, {-2, 0}, {2, 0}));
  EXPECT_TRUE(MATH::IntersectSegment(middle, 1, {-2, 0}, {-1, 0}));        // ends on the edge
  EXPECT_TRUE(MATH::IntersectSegment(middle, 1, {-2, 1}, {2, 1}));         // touches it
  EXPECT_FALSE(MATH::IntersectSegment(middle, 1, {-0.5f, 0}, {0.5f, 0}));  // inside
  EXPECT_FALSE(MATH::IntersectSegment(middle, 1, {0.5f, 0}, {0.5f, 0}));
  EXPECT_FALSE(MATH::IntersectSegment(middle, 1, {2, 0}, {4, 0}));
}

TEST(Geometry, TurnsAndMeasures) {
  const Vec2 turned = Vec2::up.Rotate(std::acos(-1.0) / 2);
  EXPECT_NEAR(turned.x, 1, 1e-6);
  EXPECT_NEAR(turned.y, 0, 1e-6);
  EXPECT_NEAR(Vec2::GetRadian({1, 0}, {0, 1}), 1.5708, 1e-4);
  // The angle isn't the shorter way round: between two directions just below and just above the
  // negative x axis it is nearly a full turn.
  EXPECT_NEAR(Vec2::GetRadian({-1, -0.001f}, {-1, 0.001f}), 6.281, 1e-2);
  EXPECT_EQ(Vec2(3, 4).magnitude(), 5);
  EXPECT_EQ(Vec2::GetRange({0, 0}, {3, 4}), 5);
  EXPECT_TRUE(Vec2(2, 0).IsInSquareRange({0, 0}, 2, 1));
  EXPECT_FALSE(Vec2(2, 0).IsInSquareRange({0, 0}, 1.9, 1));
  EXPECT_TRUE(Vec2(0, -1).IsIntersectSqure(2, 4, 1));
  EXPECT_FALSE(Vec2(2.1f, 0).IsIntersectSqure(2, 4, 1));
  EXPECT_EQ(Vec2(1.5f, -2).ToString(), "X:1.5--Y:-2;");
}

TEST(Parse, ReadsPairs) {
  using Pairs = List<std::pair<int, int>>;
  EXPECT_EQ(Parse::ParseInt_Int("1001:5|1002:10"), (Pairs{{1001, 5}, {1002, 10}}));
  // Empty parts and a part without a colon are dropped, while an unreadable second number becomes
  // 0.
  EXPECT_EQ(Parse::ParseInt_Int("|1:2||7:x|9|"), (Pairs{{1, 2}, {7, 0}}));
  EXPECT_EQ(Parse::ParseInt_Int(""), Pairs());
  EXPECT_EQ(StringSplit::GetArray("--", "a--b-c----d"), (List<std::string>{"a", "b-c", "d"}));
}

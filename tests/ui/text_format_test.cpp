/*
 * Checks how amounts are shortened, how lines are wrapped and how descriptions of buffs are filled
 * in, then the helpers for distances, forbidden words and tagged children. The tables it parses go
 * into the shared DataListManager, so the formatting tests need no World; only the words and the
 * objects do.
 */
#include "ui/text_format.h"

#include "config/data_list_manager.h"
#include "config/text.h"
#include "ui/vek_util.h"
#include "world.h"

namespace {
// Supplies the two units that CoinFormat writes. Both tables must be parsed before BindTable is
// called.
void BindTexts() {
  DataListManager::inst.Parse("", R"(<idspace id="StringLabel"><row id="1" name="TenThousand" chs="万"/>
    <row id="2" name="Billion" chs="亿"/></idspace>)");
  DataListManager::inst.Parse("", R"(<idspace id="StringMessage"/>)");
  TEXT::BindTable();
}
}  // namespace

TEST(TextFormat, ShortensAmounts) {
  BindTexts();
  struct {
    // The rest is cut off, not rounded: 123456789 loses its 6789 and becomes 12345万. A part that
    // is zero isn't written, so two billion is 20亿 alone.
    int coin;
    const char* text;
  } whole[] = {{0, "0"},
               {99'999, "99999"},
               {123'456'789, "12345万"},
               {1'234'567'890, "12亿3456万"},
               {2'000'000'000, "20亿"},
               {-12'345, "-1万"}};
  for (auto& c : whole) EXPECT_EQ(UI::CoinFormat(c.coin), c.text);
  // The unsigned 64-bit form writes nothing for zero, where the int form writes "0".
  EXPECT_EQ(UI::CoinFormat(std::uint64_t{0}), "");
  EXPECT_EQ(UI::CoinFormat(std::uint64_t{99'999}), "99999");
  EXPECT_EQ(UI::CoinFormat(std::uint64_t{100'000}), "10万");
  EXPECT_EQ(UI::CellAmount("1234567"), "1234567");
  EXPECT_EQ(UI::CellAmount("12345678"), "1234万");
  // The held amount gets another colour when it falls below the needed one.
  EXPECT_EQ(UI::HeldOfNeeded(3, 2), "[57A957]3[-]/2");
  EXPECT_EQ(UI::HeldOfNeeded(1, 2), "[FA4122]1[-]/2");
}

TEST(TextFormat, WrapsLines) {
  // A break replaces the spaces where it falls, and a word longer than the width is cut. "aaa bbb"
  // has seven letters and still splits at 7 when a space follows it, while "bbb ccc" at the end
  // stays whole. Width 0 turns wrapping off.
  struct {
    const char* text;
    int width;
    const char* wrapped;
  } cases[] = {{"aaa bbb ccc", 7, "aaa\nbbb ccc"},  {"abcdefgh", 3, "abc\ndef\ngh"},
               {"一二三四五", 2, "一二\n三四\n五"}, {"ab\ncd", 7, "ab\ncd"},
               {"ab\n\ncd\n", 7, "ab\n\ncd\n"},     {"ab   cd", 4, "ab\ncd"},
               {"as it is", 0, "as it is"}};
  for (auto& c : cases) EXPECT_EQ(UI::WordWrap(c.text, c.width), c.wrapped) << c.text;
}

TEST(TextFormat, FillsBuffDescriptions) {
  DataListManager::inst.Parse("", R"(<idspace id="Buff"><row id="3" name="Heal" hp="50" sec="3"
    description="[57A957]Heals {hp} every {sec} s, level {LV}{none}[-]"/></idspace>)");
  EXPECT_EQ(UI::GetBuffDescription("Heal", 4, 99), "Heals 50 every 3 s, level 4-7");
  // The row is found by its id as well as by its name, and the last argument is the width for
  // wrapping.
  EXPECT_EQ(UI::GetBuffDescription(3, 4, 12), "Heals 50\nevery 3 s,\nlevel 4-7");
  EXPECT_EQ(UI::GetBuffDescription("nothing", 1, 99), "");
}

TEST(VekUtil, MeasuresAndRefuses) {
  // 3 and 4 make a distance of exactly 5, and the limit itself is already out of range.
  EXPECT_FALSE(VekUtil::IsInRange(Vec2(0, 0), Vec2(3, 4), 5));
  EXPECT_TRUE(VekUtil::IsInRange(Vec2(0, 0), Vec2(3, 4), 5.01f));
  EXPECT_TRUE(VekUtil::IsInRange(Vector3(0, 0, 0), Vector3(0, 0, 0.4f), 5));
  EXPECT_EQ(VekUtil::GetDistance({0, 0}, {3, 4}), 5);

  World world;
  world.PrepareScreens();
  // True means refused, and a hit inside a longer word is enough.
  EXPECT_TRUE(VekUtil::CheckWord("x代练y"));
  EXPECT_TRUE(VekUtil::CheckWord("SHITake"));
  EXPECT_FALSE(VekUtil::CheckWord("橡木镇"));

  auto top = world.NewObject("top");
  auto child = world.NewObject("child", top), deep = world.NewObject("deep", child);
  child->SetActive(false);
  child->tag = deep->tag = "t";
  // The inactive child is counted as well.
  EXPECT_EQ(VekUtil::GetChildrenWithTag(top, "t", true).size(), 2u);
  EXPECT_EQ(VekUtil::GetChildrenWithTag(top, "t", false).size(), 1u);
}

/*
 * Tests what turns keys and numbers into text for the player: labels and messages, switches,
 * number and time formats, and the names and colours of grades. Labels and switches come from
 * DataListManager::inst, so the tests parse small tables first. Those stay for later tests, and
 * the one for switches relies on there being no GameConfig before its own.
 */
#include "config/text.h"

#include "base/format.h"
#include "base/log.h"
#include "config/cfg.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/string_format.h"

static void Table(std::string text) { DataListManager::inst.Parse("", std::move(text)); }
// BindTable comes last, because the look-ups of TEXT must work on the tables just parsed.
static void Labels(const std::string& rows) {
  Table("<idspace id='StringLabel'>" + rows + "</idspace>");
  Table("<idspace id='StringMessage'><m id='7' name='Hi' chs='a\\nb'/></idspace>");
  TEXT::BindTable();
}

TEST(Text, LooksUpByKeyAndId) {
  Labels(
      "<l id='12' name='OK' chs='Confirm' eng='Yes'/><l id='13' name='None'/><l id='14' name='BuySuccess' chs='B'/>");
  EXPECT_EQ(TEXT::LABEL("OK"), "Confirm");
  EXPECT_EQ(TEXT::LABEL(12), "Confirm");
  // A label without text is empty but present, so an empty answer doesn't tell whether the key
  // exists. HasLABEL does, and GivenLABEL throws for a missing one.
  EXPECT_EQ(TEXT::LABEL("None"), "");
  EXPECT_TRUE(TEXT::HasLABEL("None"));
  EXPECT_FALSE(TEXT::HasLABEL("Absent"));
  EXPECT_THROW(TEXT::GivenLABEL("Absent"), MissingValue);
  EXPECT_EQ(TEXT::MESSAGE("Hi"), "a\nb");
  EXPECT_EQ(TEXT::MESSAGE(7), "a\nb");
  EXPECT_EQ(TEXT::MESSAGE("Absent"), "");

  // The sink isn't taken away at the end of the test, so what it counts in must outlive the test
  // too.
  static int told = 0;
  AddLogSink([](LogLevel, std::string_view line) { told += line.find("has no text") != line.npos; });
  for (int i = 0; i < 2; ++i) EXPECT_EQ(TEXT::LABEL("Misspelt") + TEXT::LABEL("") + TEXT::LABEL(0), "");
  EXPECT_EQ(told, 1) << "once; and no key is no text";
  EXPECT_EQ(TRADE_TYPE::BuySuccess(), "B");
  // Two labels of one name are refused here, although a plain table accepts repeated names.
  EXPECT_ANY_THROW(Labels("<l id='1' name='A'/><l id='2' name='A'/>"));
}

TEST(Text, PairsInACell) {
  // The first pair of a key wins, so 1 stays at 5, and what follows a second colon is dropped.
  // Unlike Parse::ParseInt_Int, this one throws on an empty part after the last separator.
  auto map = TEXT::ParseIdNum("1:5|2:7:8|1:9", '|', ':');
  EXPECT_EQ(map.Count(), 2);
  EXPECT_EQ(map.At("1"), "5");
  EXPECT_EQ(map.At("2"), "7");
  EXPECT_TRUE(TEXT::ParseIdNum("", '|', ':').Empty());
  EXPECT_THROW(TEXT::ParseIdNum("1:5|", '|', ':'), MissingValue);
}

TEST(Text, SwitchesInTheTables) {
  EXPECT_TRUE(CFG::IsVoiceEnable());
  EXPECT_TRUE(CFG::IsFamilyBattleEnable());
  Table(
      "<idspace id='GameConfig'><r name='VoiceEnable' default='True'/><r name='GiftEnable' default='true'/>"
      "<r name='WelfarePet' default='0|12||15'/></idspace>");
  // Case counts: "True" turns a switch off, "true" leaves it on. A switch without a row is on. In
  // the list of pets, 0 and the empty part are dropped.
  EXPECT_FALSE(CFG::IsVoiceEnable());
  EXPECT_TRUE(CFG::IsGiftEnable());
  EXPECT_TRUE(CFG::IsFamilyEnable());
  EXPECT_EQ(CFG::GetWelfarePets(), (List<int>{12, 15}));
}

TEST(StringFormat, NumbersAndTimes) {
  EXPECT_EQ(STRING::ToNumberString(1234567), "1,234,567");
  EXPECT_EQ(STRING::ToNumberString(-1000), "-1,000");
  EXPECT_EQ(STRING::ToNumberString(-999), "-999");
  EXPECT_EQ(STRING::ToNumberString(999), "999");
  // 3000000000 doesn't fit a signed int, and INT_MIN has no positive counterpart in one, so
  // neither may pass through int on its way to text.
  EXPECT_EQ(STRING::ToNumberString(3000000000u), "3,000,000,000");
  EXPECT_EQ(STRING::ToNumberString(INT_MIN), "-2,147,483,648");
  EXPECT_EQ(STRING::ToProfitNumberString(5) + STRING::ToProfitNumberString(0) + STRING::ToProfitNumberString(-5),
            "+50-5");
  EXPECT_EQ(STRING::ToTime(65), "01 : 05");
  // Minutes don't turn into hours here. ToLeftTimeClock does have hours, shows a time below zero
  // as zero, and from 90000 seconds, which are 25 hours, shows just the day.
  EXPECT_EQ(STRING::ToTime(3600), "60 : 00");
  EXPECT_EQ(STRING::ToLeftTimeClock(3725), "01:02:05");
  EXPECT_EQ(STRING::ToLeftTimeClock(-5), "00:00:00");
  EXPECT_EQ(STRING::ToLeftTimeClock(90000), "1 day(s)");
  // Just the largest unit is shown: 125 seconds are 2m, without the 5 seconds.
  EXPECT_EQ(STRING::ToTimeSimply(7200) + STRING::ToTimeSimply(125) + STRING::ToTimeSimply(59), "2h2m59s");
  // Six hex digits are read and the rest is ignored; 80 is 128 of 255. Fewer digits or a sign
  // throw.
  EXPECT_EQ(STRING::ToColor("ff8000xx"), (Color{1, 128 / 255.f, 0}));
  EXPECT_ANY_THROW(STRING::ToColor("ff80"));
  EXPECT_ANY_THROW(STRING::ToColor("-f8000"));
}

TEST(ColorCard, GradesAndStars) {
  std::string rows;
  // The doubled brace comes out of Format as a single one, so the label reads "White{0}" and keeps
  // a place for the number of stars.
  for (const char* color : {"White", "Green", "Blue", "Purple", "Orange", "Gold", "Pink", "Red"})
    rows += Format("<l name='RaiseStar{0}' chs='{0}{{0}'/><l name='{0}Color' chs='{0}'/>", color);
  Labels(rows);
  using namespace COLOR_CARD;
  // Equipment has eight stars to a grade: 8 is the last of White, 9 the first of Green, 64 the
  // last of Red. 65 is past the eight grades and gives no text.
  EXPECT_EQ(GetEquipStarStr(8), "White8");
  EXPECT_EQ(GetEquipStarStr(9), "Green1");
  EXPECT_EQ(GetEquipStarStr(64, true), "[FA4122]Red8[-]");
  EXPECT_EQ(GetEquipStarStr(65, true), "");
  int level, rest;
  struct {
    int stars;
    bool zero;
    int level, rest;
  } cases[] = {{41, false, 0, 1}, {40, false, 7, 5}, {12, true, 2, 0}, {0, false, 0, 5}};
  for (auto& c : cases) {
    GetPetStarStr(c.stars, level, rest, c.zero);
    EXPECT_EQ(level * 10 + rest, c.level * 10 + c.rest) << c.stars;
  }
  EXPECT_EQ(GetPetStarStr(12, level, rest), "Blue2");
  EXPECT_EQ(GetPetQualiyStr(9), "");
  EXPECT_EQ(GetCardColorName(9), "White");
  EXPECT_EQ(GetQualityColor(1), COLOR::Tip_Default);
  EXPECT_EQ(GetQualityColor(9), COLOR::Tip_Default);
  EXPECT_EQ(GetJewelGradeColor(9), COLOR::Tip_Red);
  EXPECT_EQ(GetJewelGradeColor(1), COLOR::WhiteColor);
  EXPECT_EQ(GetQualityTipTitle(9, false) + GetQualityTipTitle(9, true), "tip_blacktip_red");
}

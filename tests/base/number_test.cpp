/*
 * Pins down how numbers, texts and times are read and written. Lenient readers answer bad input
 * with a fallback, while the strict ones and division throw. Text is kept as UTF-8 but counted in
 * UTF-16 units, and a date that can't be read becomes the first day of year 1.
 */
#include "base/number.h"

#include "base/date_time.h"
#include "base/format.h"
#include "base/ref.h"
#include "base/text.h"

// The fallback of -9 marks what is refused: fractions, thousands separators, double signs,
// trailing letters, and 2147483648, which is one more than an int holds.
TEST(Number, ReadsWholeNumbersLeniently) {
  struct {
    const char* text;
    int value;
  } cases[] = {{"12", 12}, {" -7 ", -7},       {"+3", 3},   {"1.5", -9}, {"1,000", -9},
               {"", -9},   {"2147483648", -9}, {"+-3", -9}, {"5x", -9}};
  for (auto& c : cases) EXPECT_EQ(ToInt(c.text, -9), c.value) << c.text;
  EXPECT_THROW(StrictInt("a"), std::invalid_argument);
  EXPECT_FLOAT_EQ(ToFloat(" 1,234.5e1 "), 12345);
  EXPECT_FLOAT_EQ(ToFloat("x", 4), 4);
}

TEST(Number, RoundsAndSaturates) {
  // Halves go to the even neighbour, so 0.5 falls to 0 while 1.5 rises to 2.
  EXPECT_EQ(Nearest(0.5), 0);
  EXPECT_EQ(Nearest(1.5), 2);
  EXPECT_EQ(Nearest(-2.5), -2);
  EXPECT_EQ(Saturate(1e20), 2147483647);
  EXPECT_EQ(Saturate(-1.9), -1);
  EXPECT_EQ(Saturate(std::nan("")), 0);
  EXPECT_THROW(Div(1, 0), MissingValue);
  // The result would be 2147483648, which doesn't fit an int either.
  EXPECT_THROW(Div(std::numeric_limits<int>::min(), -1), MissingValue);
}

TEST(Number, WritesFloatsShortest) {
  struct {
    float value;
    const char* text;
  } cases[] = {{2.5f, "2.5"},     {30, "30"},        {100.0f / 3, "33.33333"},   {0.1f, "0.1"},
               {-0.05f, "-0.05"}, {1e6f, "1000000"}, {12345678, "1.234568E+07"}, {0, "0"}};
  for (auto& c : cases) EXPECT_EQ(ToText(c.value), c.text);
  // Here a half goes away from zero, 2.25 to 2.3, unlike in Nearest.
  EXPECT_EQ(Format("{0:f1} {0:F2} {1:G3} {2:D2}", 2.25f, 1234.5, 7), "2.3 2.25 1.23E+03 07");
}

TEST(Format, NeverFails) {
  EXPECT_EQ(Format("{0}级 {1}", 5), "5级 {1}");
  EXPECT_EQ(Format("plain", 5), "plain");
  EXPECT_EQ(Format("{a} {0", 5), "{a} {0");
  EXPECT_EQ(Format("{0:HH : mm}", DateTime(2026, 3, 4, 5, 6)), "05 : 06");
  // 3723 seconds are 1:02:03, and the spaces in the pattern are kept.
  EXPECT_EQ(Format("{0: mm : ss}", TimeSpan::FromSeconds(3723)), " 02 : 03");
  EXPECT_EQ(Format("{0}", std::string("名")), "名");
}

TEST(Text, CountsUtf16Units) {
  // The units are a at 0, 中 at 1, the face at 2 and 3, and b at 4, which makes five.
  std::string text = "a中😀b";
  EXPECT_EQ(TextLength(text), 5);
  EXPECT_EQ(TextPart(text, 1, 1), "中");
  EXPECT_EQ(TextPart(text, 2, 1), "");  // half a face
  EXPECT_EQ(TextPart(text, 4), "b");
  EXPECT_EQ(TextPart(text, 9), "");
  EXPECT_EQ(IndexOf(text, "b"), 4);
  EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
  // Bytes that aren't valid UTF-8 count one each instead of failing.
  EXPECT_EQ(TextLength("\xFF\xE4"), 2);
}

TEST(Text, Splits) {
  // Empty and unreadable parts become 0 and keep their place.
  EXPECT_EQ(SplitInts("1,2,,x"), (std::vector<int>{1, 2, 0, 0}));
  EXPECT_TRUE(SplitInts("").empty());
  EXPECT_EQ(Split("a|b||c", "|", EmptyParts::Drop).size(), 3u);
}

TEST(DateTime, ReadsAndWrites) {
  struct {
    const char* text;
    const char* written;
  } cases[] = {{"2026-1-2", "2026-01-02 00:00:00"},
               {"2026/01/02 3:04", "2026-01-02 03:04:00"},
               {"2026-12-31 23:59:59.25", "2026-12-31 23:59:59"},
               {"2026-02-30", "0001-01-01 00:00:00"},
               {"soon", "0001-01-01 00:00:00"}};
  for (auto& c : cases) EXPECT_EQ(DateTime::Parse(c.text).ToString(), c.written) << c.text;
  EXPECT_EQ(DateTime::Parse("20:15").TimeOfDay().Hours(), 20);
  EXPECT_EQ(DateTime(2026, 12, 26).DayOfWeek(), 6);
  // February has no 31st, so the day is cut to its last.
  EXPECT_EQ(DateTime(2026, 1, 31).AddMonths(1).ToString("yyyy/M/d"), "2026/2/28");
  EXPECT_EQ(DateTime(2026, 1, 1, 0, 5).ToString("hh:mm"), "12:05");
  auto now = DateTime::Now();
  EXPECT_EQ(DateTime::FromFileTicks(now.FileTicks()), now);
  EXPECT_NEAR(DateTime::FromUnix(now.Unix()).Unix(), now.Unix(), 1e-3);
  // One day, two hours, three minutes and four seconds: 86400 + 7200 + 180 + 4.
  EXPECT_EQ(TimeSpan::Parse("1.02:03:04").TotalSeconds(), 93784);
  EXPECT_EQ(TimeSpan::Parse("-3").Days(), -3);
}

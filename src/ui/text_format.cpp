/*
 * Turns amounts, times and table texts into what the screen shows. A buff's description goes
 * through three steps: placeholders are filled in, bracketed codes are cut out, and WordWrap
 * breaks the rest if it is too long. WordWrap decodes the text into characters and hands WrapLine
 * one paragraph at a time, which asks BreakLine where each line ends.
 */
#include "ui/text_format.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"

namespace UI {
namespace {
constexpr int kTenThousand = 10'000, kHundredMillion = 100'000'000;

bool IsSpace(char32_t c) {
  return c == ' ' || (c >= 9 && c <= 13) || c == 0x85 || c == 0xA0 || c == 0x3000 || (c >= 0x2000 && c <= 0x200A);
}
std::string Unit(std::string_view key) { return std::string(TEXT::LABEL(key)); }

std::string WrapLine(std::u32string_view line, int width) {
  std::string wrapped;
  int pos = 0, length = static_cast<int>(line.size());
  auto add = [&](int count) {
    for (int end = pos + count; pos < end; ++pos) AppendCharacter(wrapped, line[pos]);
  };
  // With a width of 4, "ab cde" becomes "ab" and "cde": the spaces at the break are skipped, so
  // the new line does not start with one.
  while (length - pos > width) {
    add(BreakLine(line, pos, width));
    wrapped += '\n';
    while (pos < length && IsSpace(line[pos])) ++pos;
  }
  add(length - pos);
  return wrapped;
}
}  // namespace

std::string CoinFormat(std::uint64_t coin) {
  if (coin == 0) return {};
  return coin < 100'000 ? std::to_string(coin) : std::to_string(coin / kTenThousand) + Unit("TenThousand");
}
// Up to five characters stay as they are, six to nine are counted in ten thousands, more in both
// units: 1234567890 gives 12 and 3456. What is left over is cut off, not rounded.
std::string CoinFormat(int coin) {
  std::string digits = ToText(coin);  // a minus sign counts as a digit
  if (digits.size() < 6) return digits;
  if (digits.size() < 10) return ToText(coin / kTenThousand) + Unit("TenThousand");
  const int rest = coin % kHundredMillion / kTenThousand;
  // The remainder of a negative coin is negative too, but the first number already shows the
  // minus.
  return ToText(coin / kHundredMillion) + Unit("Billion") + (rest ? ToText(std::abs(rest)) + Unit("TenThousand") : "");
}
std::string CellAmount(std::string_view digits) {
  constexpr std::size_t kThatFit = 7;
  return digits.size() > kThatFit ? CoinFormat(static_cast<std::uint64_t>(ToLong(digits))) : std::string(digits);
}
std::string HeldOfNeeded(std::int64_t held, std::int64_t needed) {
  return Format("{0}{1}{2}/{3}", held >= needed ? COLOR::NGreen : COLOR::NRed, held, COLOR::NEnd, needed);
}

std::vector<std::string> Pattern::Matches(std::string_view text) const {
  std::vector<std::string> found;
  // The search goes on behind each end it finds, and an unclosed start stops it: "{a} {b" gives
  // only "{a}".
  for (std::size_t from = text.find(start); from != text.npos;) {
    std::size_t to = text.find(end, from + 1);
    if (to == text.npos) break;
    found.emplace_back(text.substr(from, to + 1 - from));
    from = text.find(start, to + 1);
  }
  return found;
}

std::string TimeAgo(DateTime then) {
  const TimeSpan ago = RefreshTimer::GetSyncTime() - then;
  // Largest first, since the first count of at least 1 wins: 45 days read as 1 month. A time in
  // the future falls through to "JustNow".
  const std::pair<int, const char*> units[] = {
      {ago.Days() / 30, "MONTH"}, {ago.Days(), "DAYS"}, {ago.Hours(), "HOURS"}, {ago.Minutes(), "MINUTES"}};
  for (auto [count, unit] : units)
    if (count >= 1) return ToText(count) + TEXT::LABEL(unit) + TEXT::LABEL("BEFORE");
  return TEXT::LABEL("JustNow");
}

std::string GetBuffDescription(const Row& buff_data, int buff_lv, int width) {
  if (!buff_data) return {};
  std::string text = buff_data.GetString("description");
  for (auto& match : CreatePattern('{', '}').Matches(text)) {
    std::string key = match.substr(1, match.size() - 2);
    text = Replace(text, match, ToText(key == "LV" ? buff_lv : buff_data.GetInt(key)));
  }
  // Cut out before measuring, so that the codes take no room in a line.
  for (auto& code : CreatePattern('[', ']').Matches(text)) text = Replace(text, code, "");
  return width < TextLength(text) ? WordWrap(text, width) : text;
}
std::string GetBuffDescription(std::string_view buff_name, int buff_lv, int width) {
  return GetBuffDescription(DataListManager::inst.GetData("Buff", buff_name), buff_lv, width);
}
std::string GetBuffDescription(int buff_id, int buff_lv, int width) {
  return GetBuffDescription(DataListManager::inst.GetData("Buff", buff_id), buff_lv, width);
}

std::string WordWrap(std::string_view text, int width) {
  // With a width of 0, WrapLine could stay in its loop for ever.
  if (width < 1) return std::string(text);
  std::string wrapped;
  std::u32string line;
  for (std::size_t i = 0; i < text.size();) {
    char32_t c = NextCharacter(text, i);
    if (c != '\n') {
      line += c;
      continue;
    }
    wrapped += WrapLine(line, width) + "\n";
    line.clear();
  }
  return wrapped + WrapLine(line, width);
}
// Expects at least max characters from pos on. Returns 0 when only spaces come before the break;
// WrapLine still advances, because it skips them.
int BreakLine(std::u32string_view text, int pos, int max) {
  int i = max - 1;
  while (i >= 0 && !IsSpace(text[pos + i])) --i;
  if (i < 0) return max;  // one long word
  while (i >= 0 && IsSpace(text[pos + i])) --i;
  return i + 1;
}

}  // namespace UI

/*
 * Converts between ticks, calendar dates, Unix and file times, and text. A tick is 100 ns, and a
 * DateTime counts ticks of local time from 0001-01-01. Times from the clock or in UTC come in
 * through Local, which adds the clock's offset and clamps to the supported range; ToUnixTicks goes
 * the other way. Reader cuts up text for both TryParse methods, and Write builds it for both
 * ToString methods. Parsing sets its result only on success, and the Parse methods rely on that.
 */
#include "base/date_time.h"

#include <algorithm>
#include <charconv>
#include <chrono>

#include "base/clock.h"
#include "base/number.h"
#include "base/text.h"

namespace base {
namespace {
using std::int64_t;
constexpr int64_t kSecond = 10'000'000;
// The start points count ticks from 0001-01-01, so the difference of two of them turns one time
// scale into another.
constexpr int64_t kUnixStart = 621'355'968'000'000'000;  // 1970-01-01
constexpr int64_t kFileStart = 504'911'232'000'000'000;  // 1601-01-01
constexpr int64_t kEnd = 3'155'378'975'999'999'999;      // 9999-12-31

// Day numbers here count from 0001-01-01, those of sys_days from 1970, hence the shift by 719,162
// days. The time of day falls away in the division.
std::chrono::year_month_day Civil(int64_t ticks) {
  return std::chrono::sys_days(std::chrono::days(ticks / DateTime::kDay - kUnixStart / DateTime::kDay));
}
bool DateTicks(int year, int month, int day, int64_t& out) {
  std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                   std::chrono::day(static_cast<unsigned>(day))};
  if (year < 1 || year > 9999 || month < 1 || day < 1 || !date.ok()) return false;
  out = std::chrono::sys_days(date).time_since_epoch().count() * DateTime::kDay + kUnixStart;
  return true;
}
DateTime Local(int64_t unixTicks) {
  return DateTime(
      std::clamp<int64_t>(unixTicks + kUnixStart + Clock::Current().LocalOffset(unixTicks) * kSecond, 0, kEnd));
}
// The offset depends on the UTC moment, which is what is sought, so it is looked up twice. Say it
// goes from +1 to +2 hours at 01:00 UTC and the local time is 01:30: the first lookup, at 01:30
// UTC, gives +2 and the guess 23:30; the second, at 23:30, gives +1 and so the right 00:30.
int64_t ToUnixTicks(DateTime local) {
  int64_t unix = local.ticks - kUnixStart;
  int64_t guess = unix - Clock::Current().LocalOffset(unix) * kSecond;
  return unix - Clock::Current().LocalOffset(guess) * kSecond;
}

// Reads the parts of dates and times one after the other.
struct Reader {
  std::string_view rest;
  bool Take(char c) {
    if (!rest.starts_with(c)) return false;
    rest.remove_prefix(1);
    return true;
  }
  bool Number(int& out, std::size_t digits) {
    std::size_t n = 0;
    while (n < rest.size() && rest[n] >= '0' && rest[n] <= '9') ++n;
    // Too many digits are a failure, not a split: "2024" is no two-digit hour, which lets
    // DateTime::TryParse tell a date from a time.
    if (n == 0 || n > digits) return false;
    std::from_chars(rest.data(), rest.data() + n, out);
    rest.remove_prefix(n);
    return true;
  }
  bool Fraction(int64_t& ticks) {  // ".123" of a second; digits beyond the seventh are dropped
    std::size_t n = 0;
    // The worth of the first digit: ".25" gives 2 * 1,000,000 + 5 * 100,000 = 2,500,000 ticks.
    // After seven digits unit is 0, so further ones add nothing.
    int64_t unit = kSecond / 10;
    for (; n < rest.size() && rest[n] >= '0' && rest[n] <= '9'; ++n, unit /= 10) ticks += (rest[n] - '0') * unit;
    rest.remove_prefix(n);
    return n > 0;
  }
  // hh:mm[:ss[.fff]]
  bool Time(int64_t& ticks) {
    int hour = 0, minute = 0, second = 0;
    if (!Number(hour, 2) || !Take(':') || !Number(minute, 2)) return false;
    if (Take(':') && !Number(second, 2)) return false;
    ticks = ((hour * 60 + minute) * int64_t{60} + second) * kSecond;
    if (Take('.') && !Fraction(ticks)) return false;
    // The ranges are checked last, so ticks may already be set when this returns false.
    return hour < 24 && minute < 60 && second < 60;
  }
};

struct Parts {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, millisecond = 0;
};
// Goes through the pattern run by run: the length of a run of equal field letters sets the width
// of the number, and other runs are copied.
std::string Write(std::string_view pattern, const Parts& p) {
  std::string out;
  auto number = [&](int value, std::size_t digits) {
    std::string s = std::to_string(value);
    out += std::string(digits > s.size() ? digits - s.size() : 0, '0') + s;
  };
  for (std::size_t i = 0; i < pattern.size();) {
    std::size_t n = pattern.find_first_not_of(pattern[i], i);
    n = (n == pattern.npos ? pattern.size() : n) - i;
    switch (pattern[i]) {
      case 'y': number(n <= 2 ? p.year % 100 : p.year, n); break;
      case 'M': number(p.month, n); break;
      case 'd': number(p.day, n); break;
      case 'H': number(p.hour, n); break;
      // Hours 0 and 12 both print as 12, and 13 gives 24 % 12 + 1 = 1.
      case 'h': number((p.hour + 11) % 12 + 1, n); break;
      case 'm': number(p.minute, n); break;
      case 's': number(p.second, n); break;
      case 'f': {
        // Adding 1000 keeps the leading zeros: 7 gives 1007, then "007", then "0070000", from
        // which up to seven digits are taken.
        std::string digits = std::to_string(1000 + p.millisecond).substr(1) + "0000";
        out += digits.substr(0, n);
        break;
      }
      default: out.append(pattern.substr(i, n));
    }
    i += n;
  }
  return out;
}
}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
  // Saturate cuts toward zero, so the half added first makes this round to the nearest tick.
  return {Saturate<int64_t>(seconds * 1e7 + (seconds < 0 ? -0.5 : 0.5))};
}
int TimeSpan::Days() const { return static_cast<int>(ticks / DateTime::kDay); }
int TimeSpan::Hours() const { return static_cast<int>(ticks / (3600 * kSecond) % 24); }
int TimeSpan::Minutes() const { return static_cast<int>(ticks / (60 * kSecond) % 60); }
int TimeSpan::Seconds() const { return static_cast<int>(ticks / kSecond % 60); }
int TimeSpan::Milliseconds() const { return static_cast<int>(ticks / 10'000 % 1000); }
std::string TimeSpan::ToString(std::string_view pattern) const {
  return Write(pattern, {.day = std::abs(Days()),
                         .hour = std::abs(Hours()),
                         .minute = std::abs(Minutes()),
                         .second = std::abs(Seconds()),
                         .millisecond = std::abs(Milliseconds())});
}
TimeSpan TimeSpan::Parse(std::string_view text) {
  TimeSpan span;
  TryParse(text, span);
  return span;
}
bool TimeSpan::TryParse(std::string_view text, TimeSpan& out) {
  Reader r{Trim(text)};
  bool negative = r.Take('-');
  int days = 0;
  int64_t time = 0;
  auto all = r.rest;
  if (all.find(':') == all.npos) {
    if (!r.Number(days, 8)) return false;
  } else {
    // A point ends the days only when it stands before the first colon: "1.02:30" is 1 day and
    // 2:30, while in "02:30:00.5" it starts the fraction. Without a point, npos is never below the
    // colon's place.
    if (auto point = all.find('.'); point < all.find(':') && (!r.Number(days, 8) || !r.Take('.'))) return false;
    if (!r.Time(time)) return false;
  }
  if (!r.rest.empty()) return false;
  out.ticks = (days * DateTime::kDay + time) * (negative ? -1 : 1);
  return true;
}

int DaysInMonth(int year, int month) {
  if (month < 1 || month > 12) return 30;
  auto last = std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
  if (!DateTicks(year, month, day, ticks)) return;  // no such day: ticks stays 0
  ticks += ((hour * 60 + minute) * int64_t{60} + second) * kSecond + millisecond * int64_t{10'000};
}
DateTime DateTime::Now() { return Local(Clock::Current().UnixTicks()); }
DateTime DateTime::FromUnix(double seconds) {
  // The bounds lie beyond both ends of the calendar, so the exact clamping is left to Local, while
  // the tick sums stay far from overflow.
  return Local(TimeSpan::FromSeconds(std::clamp(seconds, -7e10, 3e11)).ticks);
}
DateTime DateTime::FromFileTicks(int64_t t) {
  return Local(std::clamp<int64_t>(t, 0, kEnd - kFileStart) + kFileStart - kUnixStart);
}
int64_t DateTime::FileTicks() const { return ToUnixTicks(*this) + kUnixStart - kFileStart; }
double DateTime::Unix() const { return static_cast<double>(ToUnixTicks(*this)) / 1e7; }

DateTime DateTime::Parse(std::string_view text) {
  DateTime date;
  TryParse(text, date);
  return date;
}
bool DateTime::TryParse(std::string_view text, DateTime& out) {
  text = Trim(text);
  Reader r{text};
  int64_t time = 0, date = 0;
  if (r.Time(time) && r.rest.empty()) {
    out = Today() + TimeSpan{time};
    return true;
  }
  // The failed try may have eaten text and set time, so both start anew.
  r = {text};
  int year = 0, month = 0, day = 0;
  auto between = [&] { return r.Take('-') || r.Take('/'); };
  if (!r.Number(year, 4) || !between() || !r.Number(month, 2) || !between() || !r.Number(day, 2)) return false;
  if (!DateTicks(year, month, day, date)) return false;
  time = 0;
  if (!r.rest.empty()) {
    if (!r.Take(' ') && !r.Take('T')) return false;
    r.rest = Trim(r.rest);
    if (!r.Time(time) || !r.rest.empty()) return false;
  }
  out = DateTime(date + time);
  return true;
}

int DateTime::Year() const { return static_cast<int>(Civil(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Civil(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Civil(ticks).day())); }
int DateTime::DayOfYear() const { return static_cast<int>((ticks - DateTime(Year(), 1, 1).ticks) / kDay) + 1; }
DateTime DateTime::AddMonths(int months) const {
  // Counts months from year 0: 2024-01-31 plus 1 month gives 24,289, which is year 2024, month 2,
  // and the day is cut to 29.
  int all = Year() * 12 + Month() - 1 + months, year = all / 12, month = all % 12 + 1;
  return DateTime(year, month, std::min(Day(), DaysInMonth(year, month))) + TimeOfDay();
}
std::string DateTime::ToString(std::string_view pattern) const {
  auto date = Civil(ticks);
  return Write(pattern,
               {static_cast<int>(date.year()), static_cast<int>(static_cast<unsigned>(date.month())),
                static_cast<int>(static_cast<unsigned>(date.day())), Hour(), Minute(), Second(), Millisecond()});
}
DateTime DateTime::operator+(TimeSpan s) const {
  int64_t sum = 0;
  // On overflow the sign of the span tells which end was passed.
  if (__builtin_add_overflow(ticks, s.ticks, &sum)) sum = s.ticks < 0 ? 0 : kEnd;
  return DateTime(std::clamp<int64_t>(sum, 0, kEnd));
}

}  // namespace base

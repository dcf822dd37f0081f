#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace base {

// A length of time in steps of 100 ns.
struct TimeSpan {
  std::int64_t ticks = 0;

  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
  // "[d.]hh:mm[:ss[.fff]]" or bare days; unreadable = 0.
  static TimeSpan Parse(std::string_view text);
  static bool TryParse(std::string_view text, TimeSpan& out);

  // The parts, cut toward zero; all carry the sign.
  int Days() const;
  int Hours() const;
  int Minutes() const;
  int Seconds() const;
  int Milliseconds() const;
  double TotalDays() const { return TotalSeconds() / 86400; }
  double TotalHours() const { return TotalSeconds() / 3600; }
  double TotalMinutes() const { return TotalSeconds() / 60; }
  double TotalSeconds() const { return static_cast<double>(ticks) / 1e7; }
  double TotalMilliseconds() const { return static_cast<double>(ticks) / 1e4; }
  std::string ToString(std::string_view pattern = "HH:mm:ss") const;  // HH is the hour part, whole days dropped

  TimeSpan operator-() const { return {-ticks}; }
  TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
  TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
  auto operator<=>(const TimeSpan&) const = default;
};

// A moment on the wall clock: no zone, fractions of a second. The default, 0001-01-01 00:00:00, means "none".
struct DateTime {
  std::int64_t ticks = 0;

  DateTime() = default;
  explicit DateTime(std::int64_t t) : ticks(t) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

  static DateTime Now();  // local time of the device
  static DateTime Today() { return Now().Date(); }
  static DateTime FromUnix(double secondsUtc);           // as local time
  static DateTime FromFileTicks(std::int64_t ticksUtc);  // 100 ns since 1601 UTC, as local time
  // "-" or "/" between, one or two digits, time optional with fraction; a time alone means today; unreadable = none.
  static DateTime Parse(std::string_view text);
  static bool TryParse(std::string_view text, DateTime& out);

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return static_cast<int>(ticks / 36'000'000'000 % 24); }
  int Minute() const { return static_cast<int>(ticks / 600'000'000 % 60); }
  int Second() const { return static_cast<int>(ticks / 10'000'000 % 60); }
  int Millisecond() const { return static_cast<int>(ticks / 10'000 % 1000); }
  int DayOfWeek() const { return static_cast<int>((ticks / kDay + 1) % 7); }  // 0 = Sunday
  int DayOfYear() const;
  DateTime Date() const { return DateTime(ticks - ticks % kDay); }
  TimeSpan TimeOfDay() const { return {ticks % kDay}; }
  std::int64_t FileTicks() const;  // the reverse of FromFileTicks
  double Unix() const;             // the reverse of FromUnix

  DateTime AddSeconds(double s) const { return *this + TimeSpan::FromSeconds(s); }
  DateTime AddMinutes(double m) const { return *this + TimeSpan::FromMinutes(m); }
  DateTime AddHours(double h) const { return *this + TimeSpan::FromHours(h); }
  DateTime AddDays(double d) const { return *this + TimeSpan::FromDays(d); }
  DateTime AddMonths(int months) const;  // the 31st becomes the month's last day

  // yyyy M MM d dd HH hh (12 hours) mm ss fff; everything else is kept.
  std::string ToString(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

  explicit operator bool() const { return ticks != 0; }
  DateTime operator+(TimeSpan s) const;  // stays within the years 1 to 9999
  DateTime operator-(TimeSpan s) const { return *this + -s; }
  TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
  auto operator<=>(const DateTime&) const = default;

  static constexpr std::int64_t kDay = 864'000'000'000;
};
int DaysInMonth(int year, int month);

}  // namespace base

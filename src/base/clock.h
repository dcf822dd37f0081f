#pragma once
#include <cstdint>

namespace base {

// The source of all time; a test uses a clock of its own and moves it by hand.
class Clock {
 public:
  virtual ~Clock() = default;
  virtual double Seconds() = 0;          // since the start, sleep included; never goes back
  virtual std::int64_t UnixTicks() = 0;  // 100 ns since 1970 UTC: the device's clock, which anyone may change
  virtual int LocalOffset(std::int64_t unixTicks) = 0;  // seconds that local time is ahead of UTC at that moment

  static Clock& Current();
  static void Use(Clock* clock);  // null: the real one again
};

// Stands still until it is moved. Local time is UTC.
class ManualClock final : public Clock {
 public:
  double seconds = 0;
  std::int64_t unixTicks = 17'672'256'000'000'000;  // 2026-01-01 12:00:00
  void Advance(double by) {
    seconds += by;
    unixTicks += static_cast<std::int64_t>(by * 1e7);
  }
  double Seconds() override { return seconds; }
  std::int64_t UnixTicks() override { return unixTicks; }
  int LocalOffset(std::int64_t) override { return 0; }
};

}  // namespace base

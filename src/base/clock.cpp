/*
 * Provides the real clock and the switch to another one. Seconds counts from the moment the real
 * clock is made, at the first call of Current, while UnixTicks follows the system time and can
 * jump with it.
 */
#include "base/clock.h"

#include <chrono>
#include <ctime>

namespace base {
namespace {
// Includes the time in which the device sleeps, unlike the steady clock.
double SinceBoot() {
#ifdef CLOCK_BOOTTIME
  std::timespec now{};
  if (clock_gettime(CLOCK_BOOTTIME, &now) == 0)
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
#endif
  // Used where CLOCK_BOOTTIME doesn't exist or can't be read.
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

class RealClock final : public Clock {
  double m_start = SinceBoot();

  double Seconds() override { return SinceBoot() - m_start; }
  std::int64_t UnixTicks() override {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100;
  }
  int LocalOffset(std::int64_t unixTicks) override {
    // One second is 10,000,000 ticks of 100 ns.
    std::time_t seconds = static_cast<std::time_t>(unixTicks / 10'000'000);
    std::tm local{};
    localtime_r(&seconds, &local);
    return static_cast<int>(local.tm_gmtoff);
  }
};
Clock* g_clock = nullptr;
}  // namespace

Clock& Clock::Current() {
  static RealClock real;
  return g_clock ? *g_clock : real;
}
// Keeps only the pointer, so the caller's clock must outlive its use.
void Clock::Use(Clock* clock) { g_clock = clock; }

}  // namespace base

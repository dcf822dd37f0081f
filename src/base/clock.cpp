#include "base/clock.h"

#include <chrono>
#include <ctime>

namespace base {
namespace {
class RealClock final : public Clock {
  using Steady = std::chrono::steady_clock;
  Steady::time_point m_start = Steady::now();

  double Seconds() override { return std::chrono::duration<double>(Steady::now() - m_start).count(); }
  std::int64_t UnixTicks() override {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100;
  }
  int LocalOffset(std::int64_t unixTicks) override {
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
void Clock::Use(Clock* clock) { g_clock = clock; }

}  // namespace base

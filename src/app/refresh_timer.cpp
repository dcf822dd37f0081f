/*
 * Keeps the server's time running between syncs by adding the seconds that a local clock has
 * counted since the last one. Sync() sets the shared starting point, GetSyncTime() counts on from
 * it, and Minute() and ParseMoment() build on that. The remaining functions convert between dates
 * and seconds since 1970.
 */
#include "app/refresh_timer.h"

#include "base/clock.h"

namespace RefreshTimer {

DateTime ServerTime, LastSyncTime;
double GameSyncTime = 0;

// With ServerTime 10:00:00 taken at clock second 50, a call at second 80 gives 10:00:30.
DateTime GetSyncTime() {
  return ServerTime ? ServerTime.AddSeconds(base::Clock::Current().Seconds() - GameSyncTime) : DateTime::Now();
}
std::int64_t Minute() { return GetSyncTime().ticks / TimeSpan::FromMinutes(1).ticks; }

DateTime ParseMoment(std::string_view text) {
  base::TimeSpan hour;
  return base::TimeSpan::TryParse(text, hour) ? GetSyncTime().Date() + hour : DateTime::Parse(text);
}

void Sync(std::string_view lastSync, std::string_view now) {
  DateTime told;
  if (DateTime::TryParse(now, told)) {  // else the clock runs on as it was
    ServerTime = told;
    GameSyncTime = base::Clock::Current().Seconds();
  }
  // Has to come before LastSyncTime changes. SetRefreshTime() then marks the allowances as reset
  // at the new time, so it comes last.
  RefreshAll();  // the client's clock may have been behind the server's
  LastSyncTime = DateTime::Parse(lastSync);
  SetRefreshTime();
}

static const DateTime Epoch(1970, 1, 1);
static DateTime DeviceEpoch() {
  static const DateTime start = DateTime::FromUnix(0);
  return start;
}

// Second 0 gives 1970-01-01 08:00.
DateTime GetBeijingTime(int sec) { return Epoch.AddHours(8).AddSeconds(sec); }
DateTime GetDateTime(int seconds) { return Epoch.AddSeconds(seconds); }
DateTime GetCurUnixTimeStamp(int sec) { return DeviceEpoch().AddSeconds(sec); }
std::string GetUnixTimeStampSeconds(DateTime time) {
  // The cast drops the fraction: 12.9 seconds become "12".
  return std::to_string(static_cast<std::int64_t>((time - DeviceEpoch()).TotalSeconds()));
}
std::string GetCurTimestamp(DateTime time) {
  return std::to_string(static_cast<std::int64_t>(std::nearbyint(time.Unix())));
}
std::uint64_t GetUnixTimeStamp(DateTime time) {
  return static_cast<std::uint64_t>((time - DeviceEpoch()).TotalMilliseconds());
}

}  // namespace RefreshTimer

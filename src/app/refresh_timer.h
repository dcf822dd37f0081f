#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "base/date_time.h"

// The game's clock. Schedules, countdowns and "today" go by the server's wall clock, as counted on from its last sync.
namespace RefreshTimer {

using base::DateTime;

extern DateTime ServerTime;    // at the last sync, as the server told it
extern DateTime GameSyncTime;  // the device's time at that moment
extern DateTime LastSyncTime;  // refreshes after it haven't been counted yet

DateTime GetSyncTime();  // the server's time now; the device's before the first sync
// The server's two times; an unreadable one becomes the earliest date.
void Sync(std::string_view lastSync, std::string_view now);

// Between seconds since 1970 UTC and wall clocks.
DateTime GetBeijingTime(int sec);       // in Beijing
DateTime GetDateTime(int seconds);      // UTC
DateTime GetCurUnixTimeStamp(int sec);  // of this device; so are the times below
std::string GetUnixTimeStampSeconds(DateTime time);
std::string GetCurTimestamp(DateTime time);     // to the nearest second
std::uint64_t GetUnixTimeStamp(DateTime time);  // milliseconds

}  // namespace RefreshTimer

#pragma once
#include "base/date_time.h"

// An event that the tables let run for years: its screen says so, in place of two dates that tell nothing.
inline bool IsLastingEvent(base::DateTime start, base::DateTime end) { return (end - start).Days() > 3 * 365; }

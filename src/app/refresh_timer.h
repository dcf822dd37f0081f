#pragma once
#include "base/date_time.h"

namespace RefreshTimer {
DateTime GetSyncTime();  // the server's time now
}

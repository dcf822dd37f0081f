#pragma once
#include "base/date_time.h"

// Rewards for being online.
namespace PLAYER {
base::TimeSpan RestOnlineTime();    // until the next one; 0 without one
bool CanReceiveOnlineWelfare();
}  // namespace PLAYER

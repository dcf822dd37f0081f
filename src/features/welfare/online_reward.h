#pragma once
#include "base/date_time.h"

// Gifts for being online: each is due some time after the one before it was taken.
namespace PLAYER {
base::TimeSpan RestOnlineTime();  // until the next one, below 0 once it is due; 0 without one
bool CanReceiveOnlineWelfare();   // there is a next one, due or not
bool OnlineWelfareIsEnable();     // the days of the table aren't over
void ShowOnlineGiftOnHud();

// After a day's last gift the next day's begin at midnight, without a word of the server. The device keeps that moment.
void SaveLastReceiveTime();
bool IsBeyondWelfareRefreshTime();
void CheckRefreshNewWelfare();
}  // namespace PLAYER

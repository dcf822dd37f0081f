#pragma once
#include "base/date_time.h"

// A young server offers other packs than an old one: the new recharge mode, and after it the classic one.
namespace GiftPacks {

base::DateTime OpeningDay();  // midnight before the chosen server opened; none when it doesn't say
bool IsNewRechargeMode();
int NewActivityDays();  // since the opening day, begun ones too

}  // namespace GiftPacks

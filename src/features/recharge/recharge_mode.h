#pragma once
#include "base/date_time.h"

// A young server offers other packs than an old one: the new recharge mode, and after it the classic one.
namespace GiftPacks {

base::DateTime OpeningDay();  // midnight before the chosen server opened; none when it doesn't say
int NewRechargeDays();
bool IsNewRechargeMode();
int NewActivityDays();  // since the opening day, begun ones too
// The times of a term that is given in days from the opening, and whether it runs; `isFirst`: or is still to come.
bool CheckCurTime(int startDay, int endDay, base::DateTime& startTime, base::DateTime& endTime, bool isFirst);

}  // namespace GiftPacks

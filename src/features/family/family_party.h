#pragma once
#include <string>

#include "base/date_time.h"
#include "base/ordered_map.h"

// The family's parties: when they are, and the notice that one can be joined.
namespace GameManager {

extern base::OrderedMap<int, base::TimeSpan> familyPartyDic;  // day of the week, 0 = Sunday → time of the day
extern int partySeconds;
extern int updateEXPPeriod;  // seconds between two gains of experience
extern bool isSendFamilyMsg;

void StartFamilyParty();    // watches for the next party of today
bool CheckFamilyParty();    // one is still to come today
bool CanJoinFamilyParty();  // one goes on
std::string GetFamilyPartyStartTime();
std::string GetDayOfWeekCN(int num);

}  // namespace GameManager

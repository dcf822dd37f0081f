#pragma once
#include "practice/world.h"

namespace practice {

// "sat 19:58" is that time on the next Saturday, today included; "19:58" is today; "2027-02-14 19:58" is just that.
// Throws for any other text.
base::DateTime ParseMoment(std::string_view text, base::DateTime today = base::DateTime::Today());

base::DateTime OpeningOf(const Player& player);                    // its game server's, from the list of servers
std::string WithDates(std::string_view text, const World& world);  // fills in "{yesterday}"

// An earlier run with --at may have left a time in the future. Sets it to now, or what began then would wait so long.
void KeepInThePast(const World& world, base::DateTime& began);

void TellTime(Player& player);
void BeginDay(Player& player);  // once a day: resets the counters, and calls each feature's `newDay`

}  // namespace practice

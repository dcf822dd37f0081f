#pragma once
#include "practice/world.h"

namespace practice {

// "sat 19:58" is that time on the next Saturday, today included; "19:58" is today; "2027-02-14 19:58" is just that.
// Throws for any other text.
base::DateTime ParseMoment(std::string_view text, base::DateTime today = base::DateTime::Today());

base::DateTime OpeningOf(const Player& player);                    // of its game server, as the list of servers has it
std::string WithDates(std::string_view text, const World& world);  // that list may say "{yesterday}"

// A visit with --at may have been days ahead of this one. What began then counts from now, or it would wait that long.
void KeepInThePast(const World& world, base::DateTime& began);

void TellTime(Player& player);
void BeginDay(Player& player);  // when it hasn't seen the current one: its counters, and each feature's `newDay`

}  // namespace practice

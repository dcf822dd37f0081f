#pragma once
#include <optional>
#include <string>

#include "base/date_time.h"

// The battle between servers, at certain hours from some days after the player's server has opened.
namespace PLAYER {

int GetBattleTimeData(base::DateTime& start);  // the open slot, or −1; `start` gets its start, or the next slot's
bool CanEnterZoneBattle();
std::optional<std::string> ZoneBattleOpenTime();  // what the list of activities shows; empty while it is open

bool IsJJCOpen();       // the arena is unlocked
void CheckEnableJJC();  // and opens it

// --- nothing in the game calls these
bool ZoneBattleDay();        // the days have begun, and the player's level allows it
void CheckBattleAnnounce();  // every second

}  // namespace PLAYER

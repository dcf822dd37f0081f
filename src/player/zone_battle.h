#pragma once
#include <optional>
#include <string>

#include "base/date_time.h"

// The battle between servers: it begins some days after the player's server has opened, and has its hours.
namespace PLAYER {

int GetBattleTimeData(base::DateTime& start);  // the open slot, or −1; its start, or that of the next one
bool CanEnterZoneBattle();
std::optional<std::string> ZoneBattleOpenTime();  // what the list of activities shows; nothing while it is open

bool IsJJCOpen();       // the arena is unlocked
void CheckEnableJJC();  // and opens

// --- nothing in the game calls these
bool ZoneBattleDay();        // the days have begun, and the player's level allows it
void CheckBattleAnnounce();  // every second

}  // namespace PLAYER

#pragma once
#include "practice/world.h"

// The servers, which the tour runs itself. A chapter may arrange things there as the rest of the world would: somebody
// else writes a letter, a boss appears. What the player does goes through taps.
namespace tour {

practice::World& ServerWorld();
practice::Player& OnServer();  // the tour's player

// As long as a name may be. It shows whether a list has room for such a name.
constexpr const char* LongestName = "住在长名字里的人";

void StopServers();
void StartServers();
void LoseServersUntilLogin();  // they stay away until the game gives up and goes back to its login screen
void MakeFrail();              // the next blow ends the player; in the next zone it is well again
void HardenMonsters();         // in this zone. On a bad line many blows land at once, and might slay one too soon
bool IsInWorld();              // as the server sees it
bool IsOnline();               // connected, and taken back after a loss

}  // namespace tour

#pragma once

namespace PLAYER {
// A reward can be taken: of the first seven days, for signing in, for a level, of the season's days.
bool HasSevenDayReward();
bool HasSignReward();
bool HasLevelReward();
bool HasChristmasReward();
void CheckZeroOclock();  // asks the server for the rewards of a new day
void OnNotifySignWelfare();  // a day can be signed for
void OnOfflineExp(int piece, int totalMin, int curMin);  // what the player has earned while it was away
}

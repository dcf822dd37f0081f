#pragma once

namespace PLAYER {
void CheckZeroOclock();  // asks the server for the rewards of a new day
void OnNotifySignWelfare();  // a day can be signed for
void OnOfflineExp(int piece, int totalMin, int curMin);  // what the player has earned while it was away
}

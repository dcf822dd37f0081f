/*
 * Starts with nothing to return to and no wait at gates.
 */
#include "app/zone_returns.h"

namespace PLAYER {

bool IsFromWonder = false, IsFromArena = false, IsFromRunFor = false;
int ShowDungeonMapID = 0;
bool SendTriggerWrap = false;
float LastSendTrigger = -10, SendTriggerDelta = 2;

}  // namespace PLAYER

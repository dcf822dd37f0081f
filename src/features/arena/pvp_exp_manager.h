#pragma once

namespace PVPExpManager {
bool IsInMap();  // the player is on such a map
int CurMapID();
void CheckAddExp(int zoneID, int gain);  // counts experience won on the maps for it
}

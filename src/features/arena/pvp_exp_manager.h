#pragma once

namespace PVPExpManager {
void CheckAddExp(int zoneID, int gain);  // counts experience won on the maps for it
}

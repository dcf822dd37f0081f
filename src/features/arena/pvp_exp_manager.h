#pragma once

namespace PVPExpManager {
bool IsInMap();  // the player is on such a map
int CurMapID();
bool IsMap(int zoneID);            // a row of "PVPExp"
int GetSuitableMapId(int level);  // −1 when there is none
int TicketId();                   // the item that one needs to enter
void CheckAddExp(int zoneID, int gain);  // counts experience won on the maps for it
}

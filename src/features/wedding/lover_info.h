#pragma once

namespace WeddingManager {
void ResetLoverInfo();  // who the player is married to isn't known any more
void SendWeddingGoRegistryRequest(int state);  // asks the priest whether the two can marry
}

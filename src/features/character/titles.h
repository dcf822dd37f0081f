#pragma once

namespace PLAYER {
void TakeOffTitle(int titleID);  // in the player's collection
}

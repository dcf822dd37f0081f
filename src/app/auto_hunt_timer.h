#pragma once

namespace GameManager {
void AutoHuntTimer();  // the player's character soon fights by itself again
}

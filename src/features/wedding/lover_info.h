#pragma once

namespace WeddingManager {
void ResetLoverInfo();  // who the player is married to isn't known any more
}

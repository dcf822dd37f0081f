#pragma once

namespace GameManager {
void StartCountDown();  // to the beginning of a battle; then the player may move
}

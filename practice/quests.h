#pragma once
#include "practice/world.h"

namespace practice {

// A treasure map has been used: somewhere near it is to be dug for.
void HideTreasure(Player& player, int map);

}  // namespace practice

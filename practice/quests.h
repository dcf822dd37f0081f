#pragma once
#include "practice/world.h"

namespace practice {

// Something that the main quest may be waiting for: "KILL" with a monster's name, "TRIGGER" with a person's, "COLLECT"
// …
void Progress(Player& player, std::string_view what, std::string_view name);

// A treasure map has been used: somewhere near it is to be dug for.
void HideTreasure(Player& player, int map);

}  // namespace practice

#pragma once
#include "practice/numbers.h"

namespace practice {

// For mounts, books and cards, whose tables name attributes by their ids in NatureORM. Only the plain ones count.
void AddAttribute(Player& player, Numbers& numbers, int id, int value);

}  // namespace practice

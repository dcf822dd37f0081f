#pragma once
#include "practice/feature.h"

namespace practice {

bool WantsSomething(Player& me, const Row& person);  // something that the player hasn't brought today

// A person first says what it wants. A player who then comes with it in the bag hands it over, and is paid. Returns the
// line to say; 0: that person wants nothing now.
int TalkOfErrand(Player& me, const Row& person);

}  // namespace practice

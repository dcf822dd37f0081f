#pragma once
#include "practice/feature.h"

namespace practice {

bool WantsSomething(Player& me, const Row& person);  // that the player hasn't brought today

// Who is spoken to says first what it wants. Who then comes with it in the bag hands it over, and is paid. The answer
// is the line to say; 0: that person wants nothing now.
int TalkOfErrand(Player& me, const Row& person);

}  // namespace practice

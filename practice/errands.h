#pragma once
#include "practice/feature.h"

namespace practice {

// Takes what that person has asked for, when the player brings it, and pays. The answer is the line of thanks; 0:
// nothing was asked for, or it isn't there.
int TakeErrands(Player& me, const Row& person);

}  // namespace practice

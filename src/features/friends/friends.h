#pragma once
#include "engine/routine.h"

namespace Friends {
engine::Routine DoBoxTimer();  // refuses a duel that the player doesn't answer in time
void GetHeartList();  // asks the server for the friends' gifts
void GetRedDot();  // asks the server for the friends' red dots, unless they are known
}

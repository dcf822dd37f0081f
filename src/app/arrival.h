#pragma once
#include "engine/core/routine.h"

// Maps where players wait for each other: until all are there, nobody can do anything.
namespace GameManager {
void EnableInteraction();  // ends the wait

// --- nothing in the game calls this
engine::Routine DoWait(float delaytime);  // ends the wait after so many seconds
}  // namespace GameManager

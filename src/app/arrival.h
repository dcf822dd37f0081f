#pragma once

// Maps where players wait for each other: until all are there, nobody can do anything.
namespace GameManager {
void LockTouches();  // only the guide's layer takes touches
void UnlockTouches();
void EnableInteraction();  // the wait is over
}  // namespace GameManager

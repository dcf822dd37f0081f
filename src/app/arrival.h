#pragma once

// Maps where players wait for each other: until all are there, nobody can do anything.
namespace GameManager {
void EnableInteraction();  // the wait is over
}  // namespace GameManager

#pragma once
#include <string>
#include <vector>

// The way through the game and what is found on it.
namespace tour {

bool Begin(const std::string& folder);  // for the pictures; the game starts on a new device
void Mistake(std::string line);         // of the game: the tour goes on, and ends as failed
const std::vector<std::string>& Mistakes();
void Recover();  // heals the player, so that no monster ends what has nothing to do with it
void End();

}  // namespace tour

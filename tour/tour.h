#pragma once
#include <string>
#include <vector>

// The way through the game and what is found on it.
namespace tour {

struct Options {
  std::string folder;  // for the pictures
  bool stopAtMistakes = false;
};

bool Begin(const Options& options);  // the servers, then the game on a device that has never seen it
void Mistake(std::string line);      // of the game: the tour goes on, and ends as failed
const std::vector<std::string>& Mistakes();
void Recover();  // heals the player, so that no monster ends what has nothing to do with it
void End();

}  // namespace tour

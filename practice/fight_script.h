#pragma once
#include <string>

#include "practice/world.h"

namespace practice {

// A fight between two players as the game plays it back: who they are, and what each does.
struct FightScript {
  std::string info1, info2, script1, script2;  // the left one's first
};
// The fight ends as given; all before that follows from the seed.
FightScript WriteFight(Player& left, Player& right, bool leftWins, int seed);

}  // namespace practice

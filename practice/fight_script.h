#pragma once
#include <string>

#include "practice/world.h"

namespace practice {

// A fight between two players as the game plays it back: who they are, and what each does.
struct FightScript {
  std::string info1, info2, script1, script2;  // the left one's first
};
// It ends as it is told to; all before that follows from the seed.
FightScript WriteFight(Player& left, Player& right, bool leftWins, int seed);

}  // namespace practice

#pragma once
#include <functional>

#include "net/messages/dungeons.h"
#include "practice/world.h"

namespace practice {

// Two players fight in the arena's ring, from the countdown until one falls; when time is up, the challenger has lost.
// The server plays any of the company, and anybody who is `absent`.
struct Bout {
  int stage = 0;  // its row
  PKS_ZC_ENTER_DUNGEON::DungeonType type{};
  bool absent = false;
  std::function<void(Player& player, bool won)> decided;  // once for each real player in it, even one who has run away
};
void BeginBout(Player& challenger, Player& challenged, Bout bout);

}  // namespace practice

#pragma once
#include "practice/ledger.h"

// What the dungeons of all kinds have in common at their end.
namespace practice {

// One bit for each of the three stars; the first is the victory itself.
struct Stars {
  int mask = 0;
  KEEP(mask)
  static Stars Won(int reported) { return {(reported | 1) & 7}; }
  int Count() const;
  std::string State() const;  // as the messages want it: "101"
};

Amounts ReadChest(const Row& chest);  // its "Reward_Preview": a list of id:_:_:count

// After PKS_ZC_DUNGEON_REWARD: four prizes face down, at the prices of the stage's row. The game leaves the dungeon
// from their screen.
void DealPrizeCards(Player& player, const Row& stage);
void ShowPrizeCards(Player& player);  // sends them again

}  // namespace practice

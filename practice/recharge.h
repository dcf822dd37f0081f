#pragma once
#include <string>

#include "practice/world.h"

// No money moves here: the till books whatever the game's practice channel asks for.
namespace practice {

// The id of a new order, which counts as paid; "" for an unknown character or product. The goods follow when the game
// reports that id, or at its next visit.
std::string BookOrder(World& world, int uid, int product);

// Sends PKS_ZC_VIP_RECHARGE, to which others add their counters (Additions).
void TellRecharge(Player& player);

// The server always opened yesterday, to stay in the new recharge mode.
constexpr int YoungServer = 3;

}  // namespace practice

#pragma once
#include "practice/ledger.h"

namespace practice {

// A new piece takes over what was put into the one that it replaces, and into weaker ones in the bag, even if its own
// kind couldn't get so far. Spare jewels and materials come back. Call this while the old piece is still worn.
void TakeOver(Player& player, std::uint64_t piece);

// All that comes out of an item that is sold or taken apart: its jewels, and what refining, stars and phases have
// taken, except gold and diamonds: these stay spent, since players are rewarded for spending many diamonds.
Amounts OutOf(Player& player, const PKS_ZC_ITEM& item);

}  // namespace practice

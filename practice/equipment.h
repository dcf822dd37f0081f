#pragma once
#include "practice/ledger.h"

namespace practice {

// A piece that is put on takes over what was put into the one that it replaces, and into weaker ones in the bag, even
// if its own kind couldn't come so far. Jewels and materials that are left over come back. To be called while the other
// one is still worn.
void TakeOver(Player& player, std::uint64_t piece);

// All that comes out of an item that is sold or taken apart: its jewels, and what refining, stars and phases have
// taken. Gold and diamonds are spent: who has spent many is rewarded for it.
Amounts OutOf(Player& player, const PKS_ZC_ITEM& item);

}  // namespace practice

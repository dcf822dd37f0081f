#pragma once

namespace Share {
class CardInfo;
}

// Call this when an item is used. If it is a treasure map, the server says where it leads; a player who has set out
// elsewhere by then keeps it for later.
void ReadTreasureMap(const Share::CardInfo& item);

namespace GameManager {
void DoFindTreasure();  // walks to the place on the treasure map
}

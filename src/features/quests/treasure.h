#pragma once

namespace Share {
class CardInfo;
}

// An item is used. If it is a treasure map, the server says where that leads; who has set out for somewhere else by
// then keeps it for later.
void ReadTreasureMap(const Share::CardInfo& item);

namespace GameManager {
void DoFindTreasure();  // walks to the place on the treasure map
}

#pragma once

namespace PLAYER {
int GetItemNum(int itemID);  // on all stacks, monster cards included
}

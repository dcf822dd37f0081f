#pragma once
#include "base/callback.h"

struct PKS_ZC_DUNGEON_LOTTERY_REWARD;

namespace PLAYER {
// Turns a card over: the first, the second … of this victory.
void SelectLottery(int step, base::Callback<void(const PKS_ZC_DUNGEON_LOTTERY_REWARD&)> callback);
}  // namespace PLAYER

#pragma once
#include "player/currencies.h"

namespace UI {
int HeldCoins(CurrenciesType type);  // 0 for one that the player doesn't hold
}

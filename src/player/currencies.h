#pragma once

// Everything that the server counts for a character.
enum class CurrenciesType { Exp = 1, Physical = 2, GOLD = 3, Diamond = 4 };

namespace PLAYER {
int QueryCoin(int coinid);  // throws for one that the player doesn't hold
}

#pragma once
#include <vector>

#include "base/callback.h"
#include "player/currencies.h"

struct PKS_ZC_EXCHANGERESULTLIST;

// A question with its numbers; the answer takes what to run when the server has replied.
template <class T>
struct Ask : Tracked {
  std::vector<int> args;
  bool CanBeTrue = false;  // the player can pay
  Callback<void(bool yes, Callback<void(const T&)> onReply)> callback;
};

// Buying one currency for diamonds.
namespace Exchanger {
// args: buys left today, allowed today, diamonds for the next one, what it gives. None without the player's actor.
Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> Exchange(CurrenciesType type);
}  // namespace Exchanger

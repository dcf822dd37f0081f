#pragma once
#include "features/shop/ask.h"
#include "player/currencies.h"

struct PKS_ZC_EXCHANGERESULTLIST;

// Buying stamina, gold, virtue, wisdom and fashion coins for diamonds. Each purchase of a day has a price of its own.
// The reply lists what was bought: an empty list is a refusal.
namespace Exchanger {

using Question = Ask<PKS_ZC_EXCHANGERESULTLIST>;

// args: buys left today, allowed today, diamonds for the next one, what it gives. Fashion coins have no daily limit:
// buys made today, diamonds, what it gives. Null for other currencies, and without the player's actor.
Shared<Question> Exchange(CurrenciesType type);
// Gold only, all buys that are left at the present price. args: how many, diamonds for each, gold from each.
Shared<Question> ExchangeSeries(CurrenciesType type);

void SendYes(bool yesOrno, CurrenciesType type, bool IsSeries, Question::OnReply a);
void ResExchange(const PKS_ZC_EXCHANGERESULTLIST& pks);  // goes to the question that the player answered last

}  // namespace Exchanger

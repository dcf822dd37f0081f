#pragma once
#include "base/ref.h"

class IPanel;
struct PKS_ZC_EXCHANGERESULTLIST;

namespace UI {

enum class StaminaBox {
  Price,     // the price and the gain in pictures: the screens of dungeons
  Sentence,  // the same in words: links that lead to "buy stamina"
  Exchange,  // the shop's box, with the buys left today: the plus beside the stamina
};
// Asks whether to buy stamina for diamonds. When none can be bought today it leads to the VIP levels.
// For a Sentence it returns the box, which serves as the screen behind the link.
base::Ptr<IPanel> OfferStamina(StaminaBox box = StaminaBox::Price);

// For the reply to any exchange: tells the player that the purchase has succeeded, if it has.
void TellIfBought(const PKS_ZC_EXCHANGERESULTLIST& reply);

}  // namespace UI

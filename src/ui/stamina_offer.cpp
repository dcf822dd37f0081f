/*
 * Offers stamina for diamonds in one of three kinds of box and acts on the answer. OfferStamina
 * gets the terms from Exchanger and keeps them, with the kind of box, in two statics.
 * OnStaminaAnswer reads these when the player replies, so a new offer replaces the terms of one
 * that is still open.
 */
#include "ui/stamina_offer.h"

#include "base/format.h"
#include "config/text.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "net/messages/shop.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

namespace UI {

void TellIfBought(const PKS_ZC_EXCHANGERESULTLIST& reply) {
  if (!reply.values.empty()) TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
}

// What the open box offers.
static Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> staminaAsk;
static StaminaBox staminaBox;

static void OnStaminaAnswer(bool isYes) {
  // The Exchange box passes this answer even when no purchase is left, so the number is tested
  // here too.
  if (!isYes || staminaAsk->args.at(0) < 1) return;
  if (staminaAsk->CanBeTrue) return staminaAsk->callback(true, TellIfBought);
  const std::string text(TEXT::LABEL("BuyDiamond"));
  if (staminaBox == StaminaBox::Price) return AskToPay(text);
  MessageCallback_YesNo answer;
  if (staminaBox == StaminaBox::Sentence) answer = PayBoxCallBack;
  MessageBox_YesNo(text, "MESSAGE_YES", "MESSAGE_NO", answer, SOUND_PATH::BuyFaild);
}

// Only Sentence returns its panel. For the other kinds the result is null although a box has
// opened; it is also null when there is nothing to ask.
Ptr<IPanel> OfferStamina(StaminaBox box) {
  auto ask = Exchanger::Exchange(CurrenciesType::Physical);
  if (!ask) return nullptr;
  const int left = ask->args.at(0), price = ask->args.at(2), gain = ask->args.at(3);
  staminaAsk = ask;
  staminaBox = box;
  MessageCallback_YesNo answer = OnStaminaAnswer;
  const std::string soldOut(TEXT::LABEL("WonderLandTimeNotEnough"));

  switch (box) {
    case StaminaBox::Price:
      if (left < 1) MessageBox_YesNo(soldOut, PayBoxCallBack, "UI_Overstory");
      else MessageBoxInfo(MESSAGE_BUYTYPE::DIAMOND, MESSAGE_TARGETTYPE::STAMINA, {price, gain, left}, answer);
      break;
    case StaminaBox::Sentence:
      // With none left, a yes leads to the screen that sells diamonds instead of to a purchase, as
      // it does for Price.
      if (left < 1) answer = PayBoxCallBack;
      return MessageBoxInfo1(left < 1 ? soldOut : Format(TEXT::MESSAGE("PhysicalBuy"), price, gain), "MESSAGE_YES",
                             "MESSAGE_NO", false, "UI_Overstory", answer);
    case StaminaBox::Exchange: {
      auto shop = GetPanel<Panel_BuyCoin>();
      const std::string what(TEXT::LABEL("Physical"));
      shop->OpenBoxInfo(TEXT::LABEL("buy") + what + Format(TEXT::LABEL("ShopCanBuyCnt"), left),
                        TEXT::LABEL("ShopConvert") + what, "diamond", "Physical", price, gain, left > 0, answer);
    }
  }
  return nullptr;
}

}  // namespace UI

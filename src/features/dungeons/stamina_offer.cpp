/*
 * Offers stamina for diamonds in a box and buys it on a yes. The offer is kept in a static between
 * OfferStamina and OnAnswer, because the answer comes after the first has returned.
 */
#include "features/dungeons/stamina_offer.h"

#include "config/text.h"
#include "features/shop/exchanger.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"

static Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> ask;  // what the open box offers

static void OnAnswer(bool isYes) {
  if (!isYes || !ask) return;
  // Too few diamonds are noticed here, after the yes, and lead to paying instead.
  if (!ask->CanBeTrue) return UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  // Only the server's answer says that the stamina was bought.
  ask->callback(true, [](const PKS_ZC_EXCHANGERESULTLIST&) {
    UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
  });
}

void OfferStamina() {
  ask = Exchanger::Exchange(CurrenciesType::Physical);
  if (!ask) return;
  // With 5 purchases allowed and 2 made, 3 are left; at 0 the box for paying comes up instead.
  const int left = Actor_Info::VIPData().GetInt("PhysicalBuyFreq") - PLAYER::HeldCoin(CurrenciesType::PhysicalBuyFreq);
  if (left > 0)
    UI::MessageBoxInfo(MESSAGE_BUYTYPE::DIAMOND, MESSAGE_TARGETTYPE::STAMINA,
                       {.costVal = ask->args.at(2), .targetVal = ask->args.at(3), .restTimeVal = left}, OnAnswer);
  else if (left == 0) UI::MessageBox_YesNo(TEXT::LABEL("WonderLandTimeNotEnough"), UI::PayBoxCallBack, "UI_Overstory");
}

/*
 * Sells extra entries into the family's dungeon through a chain of questions, and tells how many
 * entries are left. The caller's callback is handed from one question to the next, so that it runs
 * at the end of the chain and not between two questions.
 */
#include "features/family/dungeon/extra_entry.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/recharge/panel_vip.h"
#include "net/requests/family.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "ui/message_box.h"
#include "ui/panel.h"
#include "ui/purchase.h"

int FamilyDungeonEntriesLeft() {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::REFRESH_FAMILY_DUNGEON);
  return PLAYER::HeldCoin(CurrenciesType::FamilyDungeon);
}

// A question that leads to recharging.
static void OfferRechargeForEntry(IPanel& asker, const char* label, const char* yes, std::string_view sound,
                                  Callback<void()> answered) {
  // A yes leaves the callback with the recharge screen, to run when paying has finished; a no runs
  // it at once.
  const auto answer = [answered](bool isYes) {
    if (isYes) Panel_VIP::OnPayFinish = answered;
    else answered();
    UI::PayBoxCallBack(isYes);
  };
  UI::MessageBox_YesNo(TEXT::LABEL(label), yes, "MESSAGE_NO", Bind(&asker, answer), sound)->switchedOff = answered;
}

void OfferFamilyDungeonEntry(IPanel& asker, Callback<void()> answered) {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::FamilyDungeonBuyFreq);
  const int made = PLAYER::HeldCoin(CurrenciesType::FamilyDungeonBuyFreq);
  if (made >= Actor_Info::VIPData().GetInt("FamilyDungeonBuyFreq"))
    return OfferRechargeForEntry(asker, "WonderLandTimeNotEnough", "MESSAGE_YES", {}, answered);

  // Prices are listed by the number of the purchase: after two purchases the third is priced by
  // row 3. A negative price counts as 0.
  const int cost = std::max(0, DataListManager::inst.GetData("DungeonCost", made + 1).GetInt("Family"));
  const auto buy = [&asker, cost, answered](bool isYes) {
    // The diamonds are counted when the player answers, not when the question opens. The return
    // matters: the recharge question now owns the callback, which would otherwise run while that
    // question is still open.
    if (isYes && PLAYER::HeldCoin(CurrenciesType::Diamond) < cost)
      return OfferRechargeForEntry(asker, "BuyDiamond", "MESSAGE_PAY", SOUND_PATH::BuyFaild, answered);
    // The callback does not wait for the server's reply to the purchase.
    if (isYes) NET::GAME_REQ::Request_FamilyDungeonFreBuy();
    answered();
  };
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("FamilyDungeonBuy"), cost), Bind(&asker, buy))->switchedOff = answered;
}

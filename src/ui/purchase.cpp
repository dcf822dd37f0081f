/*
 * Compares what the player holds with a price, asks a question when it falls short, and leads a
 * yes to the screen that sells gold or diamonds. The two checks share one comparison and differ in
 * currency, text and answer. Refusing gold does nothing; refusing diamonds runs OnPayFinish, a
 * single global that holds one callback at a time.
 */
#include "ui/purchase.h"

#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "features/recharge/panel_vip.h"
#include "features/shop/panel_buy_coin.h"
#include "player/currencies.h"
#include "scene/sound.h"
#include "ui/panel_message_box_info.h"
#include "ui/ui.h"

namespace UI {
namespace {
constexpr std::string_view kClick = SOUND_PATH::BtnClick6;

// The yes button only opens a shop, so it doesn't count as a payment.
void AskToShop(std::string_view message, std::string_view yesKey, void (*answer)(bool), std::string_view sound) {
  const auto box = MessageBox_YesNo(message, yesKey, "MESSAGE_NO", answer, sound);
  if (box) box->object->Find("Button_Yes")->Get<engine::Costly>()->SetEnabled(false);
}

// Exactly the price is enough: with 500 held, a need of 500 gives false and 501 gives true. The
// text comes as a function, so it is looked up only when a box opens. Without a box the result is
// the same.
bool Short(CurrenciesType type, std::int64_t need, bool isMsgBox, std::string (*message)(), void (*answer)(bool)) {
  if (PLAYER::HeldCoin(type) >= need) return false;
  if (isMsgBox) AskToShop(message(), "MESSAGE_YES", answer, kClick);
  return true;
}
}  // namespace

PayBoxFinish OnPayFinish;

bool CheckMoneyEnough(std::int64_t needGold, bool isMsgBox) {
  return Short(
      CurrenciesType::GOLD, needGold, isMsgBox, [] { return std::string(TEXT::LABEL("NOT_ENOUGH_GOLD")); },
      MsgBoxCallback);
}
bool CheckDiamondEnough(std::int64_t need, bool isMsgBox) {
  return Short(
      CurrenciesType::Diamond, need, isMsgBox, [] { return std::string(TEXT::MESSAGE("NOTENOUGH_DIAMOND")); },
      PayBoxCallBack);
}

void OfferGold() {
  auto shop = GetPanel<Panel_BuyCoin>();
  shop->Init();
  shop->SetVisible(true);
  shop->object->SetLocalPosition({0, 0, -400});  // before the figures of the screen below
}
void OfferDiamonds() {
  auto recharge = GetPanel<Panel_VIP>();
  recharge->Init(Panel_VIP::State::Normal);
  recharge->SetVisible(true);
}

void MsgBoxCallback(bool isYes) {
  if (!isYes) return;
  SOUND::PlaySound(kClick);
  OfferGold();
}
void PayBoxCallBack(bool isYes) {
  // Emptied on a yes as well, so what was set for this question can't run at a later one. It is
  // emptied before it runs, so the callback may itself set a new one.
  auto declined = std::exchange(OnPayFinish, nullptr);
  if (!isYes) return declined();
  OfferDiamonds();
}
void AskToPay(std::string_view message, std::string_view SoundPath) {
  AskToShop(message, "MESSAGE_PAY", PayBoxCallBack, SoundPath);
}

void MessageBoxInfo(MESSAGE_BUYTYPE buy, MESSAGE_TARGETTYPE target, const Offer& offer, MessageCallback_YesNo callback,
                    std::string_view SoundPath) {
  if (!SoundPath.empty()) SOUND::PlaySound(SoundPath);
  auto box = CreatePanel<Panel_MessageBoxInfo>("UI/Panel/Panel_MessageBoxInfo");
  box->SetVisible(true);
  box->SetMessage(buy, target, offer);
  box->BindCallback(std::move(callback));
}

}  // namespace UI

/*
 * Draws one summoning chest and sends its draws to the server. Frame repaints it whenever the
 * server's clock reaches another second, which keeps the countdowns running. Each buying button
 * goes through BeginDraw, which checks the payment, puts up the wait and starts a routine that
 * sends the request after a short pause. During that pause m_isAboutToSend is set, so that
 * Disabled knows whether it has to take the wait down again.
 */
#include "features/pets/pet_chest_card.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/pets/panel_pet.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_screens.h"
#include "net/messages/pets.h"
#include "net/questions.h"
#include "net/requests/pets.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/small_parts.h"
#include "ui/wait.h"

COMPONENT(PetChest, isDiamond)

static std::int64_t ServerSecond() { return RefreshTimer::GetSyncTime().ticks / TimeSpan::FromSeconds(1).ticks; }

void PetChest::Created() {
  Child<Label>("Buy/Buy1/Times")->SetText(TEXT::LABEL("PetCallOne"));
  Child<Label>("Buy/Buy10/Times")->SetText(TEXT::LABEL("PetCallTen"));
  Clicks({{"Summary/CheckBtn", &PetChest::OnClickCheck},
          {"Buy/Free", &PetChest::OnFree},
          {"Buy/Buy1", &PetChest::OnBuy},
          {"Buy/Buy10", &PetChest::OnBuy10}});
}

void PetChest::Frame() {
  // m_drawnAt starts at 0, which no real server second equals, so the first frame already draws.
  if (ServerSecond() != m_drawnAt) Draw();
}

void PetChest::Disabled() {
  // Reading the flag also clears it, so the wait is released once at most. After the request has
  // gone out the flag is false and the wait is left alone.
  if (std::exchange(m_isAboutToSend, false)) UI::ReleaseWait();  // the request will never go out
}

void PetChest::OnClickCheck() {
  Child("Summary")->SetActive(false);
  Child("Buy")->SetActive(true);
}

void PetChest::Draw() {
  m_drawnAt = ServerSecond();
  const auto coin = isDiamond ? CurrenciesType::Diamond : CurrenciesType::GOLD;
  Child<PriceTag>("Buy/Buy1/Cost")->Show(coin, PLAYER::PetDrawPrice(1, isDiamond));
  Child<PriceTag>("Buy/Buy10/Cost")->Show(coin, PLAYER::PetDrawPrice(10, isDiamond));
  DrawFree();
  // What follows, the line about the first ten and the discount, concerns the diamond chest alone.
  if (!isDiamond) return;
  Child<Label>("Buy/B10")->SetText(TEXT::MESSAGE(PLAYER::firstCrystalTen ? "FirstCrystal" : "Crystal"));
  CheckDiscount();
}

void PetChest::DrawFree() {
  // The red dots also check that the chests are unlocked, so a locked chest offers no free draw
  // even when its wait is over.
  const bool isFree = isDiamond ? PLAYER::CrystalRedDot() : PLAYER::FruitRedDot();
  for (auto part : {"Buy/Free", "Summary/CheckBtn/redDot"}) Child(part)->SetActive(isFree);
  // The free button and the single purchase take each other's place.
  Child("Buy/Buy1")->SetActive(!isFree);

  std::string text;
  // A free gold draw shows how many are left, a running wait shows its clock. The text stays empty
  // for a free diamond draw and for gold with no free draws left today.
  if (isFree && !isDiamond) {
    text = Format(TEXT::LABEL("PetFreeCnt"), PLAYER::fruitFreeNum, PLAYER::FruitFreeNum());
  } else if (!isFree && (isDiamond || PLAYER::fruitFreeNum > 0)) {
    // Rounded up, so the clock doesn't reach zero before the wait does. A locked chest can get
    // here with its wait long over, hence the lower bound of 0. 3725 seconds read 01 : 02 : 05.
    const int left = std::max(Saturate(std::ceil(PLAYER::UntilFreeDraw(isDiamond).TotalSeconds())), 0);
    text = Format("{0:D2} : {1:D2} : {2:D2}", left / 3600, left / 60 % 60, left % 60) + TEXT::LABEL("PetFreeTips");
  }
  Child<Label>("Buy/FreeCnt")->SetText(text);
}

void PetChest::CheckDiscount() {
  const bool isOn = PLAYER::IsPetDiscountOn();
  for (auto part : {"Buy/TenDiscount", "Buy/Buy10/Discount"}) Child(part)->SetActive(isOn);
  if (!isOn) return;
  const TimeSpan left = PLAYER::GetDiscountCloseTime() - RefreshTimer::GetSyncTime();
  const std::string hours = ToText(left.Hours()) + TEXT::LABEL("HOURS");
  Child<Label>("Buy/Buy10/Discount/Number")->SetText(Format(TEXT::LABEL("PetDiscount"), PLAYER::PetDiscountNumber()));
  Child<Label>("Buy/TenDiscount/Cost10")->SetText(ToText(PLAYER::CrystalCostTen()));
  // Shows the two largest units: 2 days and 5 hours while at least a day is left, later 5 hours
  // and 20 minutes.
  Child<Label>("Buy/TenDiscount/RestTime")
      ->SetText(left.Days() > 0 ? ToText(left.Days()) + TEXT::LABEL("DAYS") + hours
                                : hours + ToText(left.Minutes()) + TEXT::LABEL("MINUTES1"));
}

void PetChest::BeginDraw(int count, bool isFree) {
  if (!isFree && !PetScreens::CanPayDraw(count, isDiamond)) return;
  UI::Wait();
  Start(SendOpenTreasure(count, isFree));
  SOUND::PlaySound("Sound/system/pet_chest_start");
  UI::AddEffect(Child("Chest"), isDiamond ? "Eff_UI_ChongWu_zhaohuan_cheng" : "Eff_UI_ChongWu_zhaohuan_lv");
  // Free or paid, but only a single draw for diamonds completes this step of the guide.
  if (isDiamond && count == 1) Panel_Pet::GuideDoneList.Done();
}

// A further tap during the wait for a draw means that same draw, even if its answer comes before this request is sent.
Routine PetChest::SendOpenTreasure(int count, bool isFree) {
  const PKS_CZ_PET_TREASURE draw{.BuyNum = count, .IsDiamond = isDiamond, .IsFree = isFree};
  const auto waits = [&] { return NET::IsAsked(draw); };
  // Has to be read before the pause. If the draw was being asked for then and no longer is
  // afterwards, its answer has come in between, and sending now would make a second draw of one.
  const bool isAgain = waits();
  m_isAboutToSend = true;
  co_await Seconds(0.6);
  m_isAboutToSend = false;
  if (isAgain && !waits()) co_return;
  // Set only when the request really goes out, so a tap that was dropped doesn't change what
  // counts as the last draw.
  PLAYER::isCostDiamond = isDiamond;
  PLAYER::isFreeDraw = isFree;
  NET::GAME_REQ::Request_PetTreasure(count, isDiamond, isFree);
}

/*
 * Fills the buttons of the wheel screens and decides whether another spin follows. mState is the
 * group on show, and Wheels() gives the set that it belongs to. On the recharge wheels mAuto lets
 * DrawNext spin again while draws are left; on the diamond wheels mRestTenTime does so for a draw
 * of ten.
 */
#include "features/lucky_draw/panel_lucky_draw.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "player/currencies.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_LuckyDraw)
COMPONENT(Panel_DiamondLuckyDraw)
COMPONENT(Panel_DiamondLuckyDrawNew)

// --- for what was recharged

void Panel_LuckyDraw::OnAwake() {
  TurntableScreen::OnAwake();
  Clicks({{"Start", &Panel_LuckyDraw::OnStartClick}, {"Recharge", &Panel_LuckyDraw::OnRechargeClick}});
}

void Panel_LuckyDraw::UpdateBtn() {
  Child<Label>("Sprite_Start/Label_Start")
      ->SetText(Format("{0}{1}次)", TEXT::LABEL(mAuto ? "DrawStopAuto" : "DrawStartAuto"), Wheels().RestTime(mState)));
  Child<Label>("Label_Dec")->SetText(Format(TEXT::LABEL("DrawDec"), Wheels().AddCost(mState)));
  Child<Label>("Label_Diff")->SetText(Format(TEXT::LABEL("DrawDiffToNext"), Wheels().DiffToNext(mState)));
  SetSwitchEvent(Wheels().RestTime(OtherWheel()) > 0);
}

void Panel_LuckyDraw::OnSwitch() { Init(OtherWheel()); }

void Panel_LuckyDraw::OnStartClick() {
  // A tap while the arrow turns just flips mAuto: the draw under way goes on, and DrawNext sees
  // the new value.
  mAuto = !mAuto;
  UpdateBtn();
  if (!IsAtRest() || !mAuto) return;
  if (Wheels().RestTime(mState) < 1) UI::FloatingMessage("LuckyRewardNotEnough");
  else Spin(false);
}

void Panel_LuckyDraw::DrawNext(double rested) {
  if (!mAuto) return;
  // The count is checked before the pause, so the button gets its start text back without waiting
  // for AutoDetal when the last draw is used.
  if (Wheels().RestTime(mState) < 1) {
    mAuto = false;
    UpdateBtn();
  } else if (rested >= Wheels().Motion.AutoDetal) {
    Spin(false);
  }
}

void Panel_LuckyDraw::OnRechargeClick() { UI::OfferDiamonds(); }

// --- for diamonds

void Panel_DiamondLuckyDraw::OnAwake() {
  TurntableScreen::OnAwake();
  Clicks({{"Single", &Panel_DiamondLuckyDraw::OnStartClick}, {"Ten", &Panel_DiamondLuckyDraw::OnStartTenClick}});
}

void Panel_DiamondLuckyDraw::UpdateBtn() {
  const bool isAdvanced = DrawGroup::IsAdvanced(mState);
  const bool isFree = !isAdvanced && Turntable::HasFreeDraw();
  Child<Label>("Label_Dec")->SetText(TEXT::LABEL(isAdvanced ? "DiamondAdvLucky" : "DiamondNormalLucky"));
  auto price = Child<PriceTag>("Sprite_Single/Cost");
  if (isFree) price->ShowText(TEXT::LABEL("Free"));
  else price->Show(CurrenciesType::Diamond, Wheels().SinglePrice(mState));
  Child<PriceTag>("Sprite_Ten/Cost")->Show(CurrenciesType::Diamond, Wheels().TenPrice(mState));
  Child("Sprite_Ten/Cost")->SetActive(mRestTenTime == 0);
  Child<Label>("Sprite_Ten/Label_Ten")
      ->SetText(mRestTenTime > 0 ? Format(TEXT::LABEL("DrawTenLeft"), mRestTenTime) : TEXT::LABEL("DrawTen"));
  // Each page hints at the other: the advanced one at today's free draw, the normal one at
  // diamonds for an advanced draw. With a cost of 500, holding 500 doesn't raise the hint and 501
  // does.
  SetSwitchEvent(isAdvanced ? Turntable::HasFreeDraw()
                            : PLAYER::HeldCoin(CurrenciesType::Diamond) > Wheels().DiamondAdvancedCost);
}

// The page changes when the answer reaches OnRecRewardsList, while the recharge screen changes its
// page at once.
void Panel_DiamondLuckyDraw::OnSwitch() { Turntable::RequestRewardsList(OtherWheel()); }

bool Panel_DiamondLuckyDraw::MayDrawFor(std::int64_t price) const {
  if (RefusesWhileBusy()) return false;
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) >= price) return true;
  UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  return false;
}

void Panel_DiamondLuckyDraw::OnStartClick() {
  if (MayDrawFor(Wheels().SinglePrice(mState))) Spin(false);
}

void Panel_DiamondLuckyDraw::OnStartTenClick() {
  if (!MayDrawFor(Wheels().TenPrice(mState))) return;
  // Set after the check, as IsBusy holds once this is above 0, and before UpdateBtn, which then
  // hides the price and shows 10 left.
  mRestTenTime = 10;
  UpdateBtn();
  Spin(true);
}

// The buttons rest, so that a player who keeps tapping sees the prize first.
void Panel_DiamondLuckyDraw::OnArrived() {
  for (auto draw : {"Sprite_Single", "Sprite_Ten"}) Child(draw)->GetOrAdd<engine::TapRest>()->Begin(1.5f);
}

void Panel_DiamondLuckyDraw::DrawNext(double rested) {
  // The tap starts the first of the ten and this the rest, until OnDrawn has counted mRestTenTime
  // down to 0.
  if (mRestTenTime > 0 && rested >= Wheels().Motion.AutoTenDetal) Spin(true);
}

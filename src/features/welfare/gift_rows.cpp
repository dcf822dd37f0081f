/*
 * Draws gifts as rows and sends off the claims for them. FillGifts builds the rows and scrolls to
 * one; a row's Init keeps its gift, writes caption and rewards, and lets InitBtnState choose
 * between claimed, waiting and claimable. A waiting online gift runs a countdown whose end
 * switches the row by itself. Both kinds of row claim through ClaimGift, a day of signing in only
 * while it is claimable.
 */
#include "features/welfare/gift_rows.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/welfare/online_reward.h"
#include "notify/red_event_manager.h"
#include "player/bag.h"
#include "ui/countdown.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/usable.h"

COMPONENT(ListItem_Welfare)
COMPONENT(ListItem_Welfare1)

static void ClaimGift(WelfareGift& gift) {
  // A full pack only brings a notice here; the claim goes out either way.
  if (!PLAYER::CheckPackageVolume(gift.GetRewardCnt())) UI::FloatingMessage("PackFullBuy");
  gift.Get();
}

void FillGifts(Ptr<Object> list, const WelfareGifts& gifts, int targetIndex) {
  auto grid = list->GetBelow<Grid>();
  FillList<ListItem_Welfare>(grid, gifts.Count(), [&](auto& row, int i) { row.Init(gifts[i]); });
  auto view = list->Get<ScrollView>();
  // The move is relative, so the reset comes first; otherwise it would start from wherever the
  // list was last scrolled. Index 3 with cells 100 high moves by 300.
  view->Reset();
  view->MoveBy({0, static_cast<float>(targetIndex) * grid->cellHeight});
  view->Scroll(0);
}

// --- a row

void ListItem_Welfare::Created() { Clicks({{"GetBtn", &ListItem_Welfare::OnReviveClick}}); }

void ListItem_Welfare::Init(Shared<WelfareGift> gift) {
  m_gift = gift;
  ShowCaption();
  FillRewards(Child("Rewards"), UI::RewardsOf(gift->RewardList));
  // An online gift can be Claimable by its state and still have time to run. Once it is due the
  // rest is zero or below, which InitBtnState takes as no wait.
  const bool waits = gift->kind == WelfareGift::WelfareOnline && gift->State() == WelfareGiftState::Claimable;
  InitBtnState(gift->State(), waits ? PLAYER::RestOnlineTime() : TimeSpan{});
}

void ListItem_Welfare::ShowCaption() {
  const bool isLevel = m_gift->kind == WelfareGift::WelfareLevel, isOnline = m_gift->kind == WelfareGift::WelfareOnline;
  Child("Label_Text1")->SetActive(!isLevel && !isOnline);
  Child("Need")->SetActive(isLevel || isOnline);
  if (!isLevel && !isOnline) return Child<Label>("Label_Text1")->SetText(Format(TEXT::LABEL(5111), m_gift->Id));
  Child<Label>("Need/Label_Text2")->SetText(TEXT::LABEL(isLevel ? 5110 : 5112));
  Child<Label>("Need/Label_Text21")
      ->SetText(isLevel ? ToText(m_gift->Level()) + TEXT::LABEL("Lv") : m_gift->NeedOnlineTime());
}

// A wait above zero puts the timer in the button's place, while the chosen mark follows the state
// alone and so shows during the wait as well.
void ListItem_Welfare::InitBtnState(WelfareGiftState state, TimeSpan wait) {
  const bool waits = wait.ticks > 0, isClaimed = state == WelfareGiftState::Claimed;
  Child("chosen")->SetActive(state == WelfareGiftState::Claimable);
  Child("Sprite_Flag")->SetActive(isClaimed);
  Child("Sprite_GetBtn")->SetActive(!isClaimed && !waits);
  UI::SetUsable(Child("Sprite_GetBtn"), state == WelfareGiftState::Claimable);
  Child("Sprite_Timer")->SetActive(waits);

  auto timer = Child<Countdown>("Sprite_Timer/Label_Timer");
  if (!waits) return timer->End();
  timer->Begin((wait - TimeSpan::FromDays(wait.Days())).TotalSeconds(),
               {.format = "{0:HH : mm : ss}", .finished = Bind(this, &ListItem_Welfare::OnWaitOver)});
}

// The row turns claimable on the device's own countdown, without a new Init, and the red mark's
// listeners are told at the same moment.
void ListItem_Welfare::OnWaitOver() {
  InitBtnState(WelfareGiftState::Claimable, {});
  RedEventManager::Raise(RedEvent::WelfareOnLine);
}

void ListItem_Welfare::OnReviveClick() { ClaimGift(*m_gift); }

// --- a day of signing in

void ListItem_Welfare1::Init(Shared<WelfareGift> day) {
  m_day = day;
  Child<Label>("Label_Day")->SetText(ToText(day->Id));
  FillRewards(Child("Rewards"), UI::RewardsOf(day->RewardList), {.tooltips = false});
  Child("Sprite_Flag")->SetActive(day->VIPLevel() > 0);
  Child<Label>("Sprite_Flag/Label_Times")->SetText(Format(TEXT::LABEL(5115), day->VIPLevel()));
  Child("Sprite_Mask")->SetActive(day->State() == WelfareGiftState::Claimed);
  Child("Sprite_Highlight")->SetActive(day->State() == WelfareGiftState::Claimable);
}

void ListItem_Welfare1::Clicked() {
  if (m_day->State() == WelfareGiftState::Claimable) ClaimGift(*m_day);
}

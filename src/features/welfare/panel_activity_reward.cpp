/*
 * Offers one welfare quest for claiming and sends the claim. Show stores the quest before the
 * panel appears, OnOpen dresses the panel for stamina, a card or tickets, and OnBtnClick either
 * claims or leads to buying a card. The answer reaches DoReward together with the quest that was
 * claimed, as the panel may hold another by then.
 */
#include "features/welfare/panel_activity_reward.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/welfare/activity_manager.h"
#include "features/welfare/panel_activity.h"
#include "ui/message_box.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_ActivityReward)

namespace {

struct QuestCard {
  const char *title, *description, *offer;
  int daysLeft, days;
  bool endsSoon;
};

// Empty for a quest that is not a card, so it doubles as the test for one. The notice limit is
// inclusive: with a limit of 3, a card with 3 days left ends soon and one with 4 does not.
std::optional<QuestCard> CardOfQuest(const ActivityQuest& quest) {
  const Row config = ConstConfig();
  if (const int left = ActivityQuest::RestDay(); quest.ActiveType == ActivityQuest::MonthCard)
    return QuestCard{"Card", "ActivityCardDes",           "BuyMonthCard",
                     left,   ActivityManager::CardDays(), left <= config.GetInt("MonthCardNotifyDays")};
  if (const int left = ActivityQuest::WeekRestDay(); quest.ActiveType == ActivityQuest::WeekCard)
    return QuestCard{"WeekCard", "WeekCardDes", "BuyWeekCard", left, 7, left <= config.GetInt("WeekCardNotifyDays")};
  return {};
}

}  // namespace

Ptr<Panel_ActivityReward> Panel_ActivityReward::Show(Shared<ActivityQuest> quest) {
  UI::GetPanel<Panel_ActivityReward>()->myInfo = std::move(quest);
  return UI::SetVisiblePanel<Panel_ActivityReward>(true);
}

void Panel_ActivityReward::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_ActivityReward::OnButtonClose},
          {"Close", &Panel_ActivityReward::OnButtonClose},
          {"Btn", &Panel_ActivityReward::OnBtnClick}});
  // Drawing again by the minute lets the stamina button follow its hours while the panel is open.
  Follow(RefreshTimer::Minute, Bind(this, &Panel_ActivityReward::OnOpen));
}

void Panel_ActivityReward::OnOpen() {
  if (!myInfo) return;
  Child<Label>("Label_Num")->SetText(TEXT::LABEL("Reward") + " " + myInfo->ResCnt());
  // The panel is reused, so the button is put back to shown, labelled and not grey before
  // ShowStamina or ShowCard changes it.
  Child("Sprite_Btn")->SetActive(true);
  Child<Label>("Sprite_Btn/Label_Btn")->SetText(TEXT::LABEL("ActivityGetReward"));
  UI::SetGrey(Child("Sprite_Btn"), false);
  if (myInfo->ActiveType == ActivityQuest::Stamina) ShowStamina();
  else if (CardOfQuest(*myInfo)) ShowCard();
  else Present("ReceiveReward", "tickets", TEXT::LABEL("ActivityTicketDes"));
}

void Panel_ActivityReward::Present(std::string_view title, std::string_view picture, const std::string& description) {
  object->FindDeep("Label_Title")->Get<Label>()->SetText(TEXT::LABEL(title));
  for (std::string_view name : {"stamina", "tickets", "diamonds"}) Child(name)->SetActive(name == picture);
  Child<Label>("Label_Description")->SetText(description);
}

void Panel_ActivityReward::ShowStamina() {
  const DateTime now = RefreshTimer::GetSyncTime();
  // Outside the hours nothing is due; the text then names the next window and the button is grey.
  const auto due = StaminaWindow::Due(now);
  const StaminaWindow window = due ? *due : StaminaWindow::GetNextTimeAry(now);
  UI::SetGrey(Child("Sprite_Btn"), !due);
  Present("ActivityDPWC", "stamina",
          Format(TEXT::LABEL("ActivityPhyDes"), "[844200]", window.start.ToString("HH : mm"),
                 window.end.ToString("HH : mm"), window.amount));
}

// Once the day's diamonds are taken, the button stays only to renew a card that is about to end.
void Panel_ActivityReward::ShowCard() {
  const QuestCard card = *CardOfQuest(*myInfo);
  Present(card.title, "diamonds",
          Format(TEXT::LABEL(card.description),
                 Format("{0}{1}[-]", card.endsSoon ? "[ff0000]" : "[844200]", card.daysLeft), card.days));
  if (myInfo->MyState != ActivityState::Finish) return;
  Child("Sprite_Btn")->SetActive(card.endsSoon);
  Child<Label>("Sprite_Btn/Label_Btn")->SetText(TEXT::LABEL("ActivityRenewCard"));
}

void Panel_ActivityReward::OnBtnClick() {
  const auto card = CardOfQuest(*myInfo);
  // This comes before the check of days left: a card whose diamonds are already taken goes
  // straight to payment, even at 0 days. Otherwise a card at 0 days asks first, and one with 1 or
  // more claims.
  if (card && myInfo->MyState == ActivityState::Finish) {
    SetVisible(false);
    UI::PayBoxCallBack(true);
  } else if (card && card->daysLeft < 1) {
    UI::MessageBox_YesNo(card->offer, "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack);
  } else {
    ActivityManager::curQuest = myInfo;
    // The callback holds its own share of the quest, so the object outlives a change of myInfo and
    // DoReward can still compare its address.
    myInfo->GetRes(
        Bind(this, [this, claimed = myInfo](const PKS_ZC_GET_ACTIVITY_REWARD& m) { DoReward(*claimed, m); }));
  }
}

void Panel_ActivityReward::DoReward(const ActivityQuest& claimed, const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  if (UI::IsPanelVisible<Panel_DungeonEntry>()) UI::GetPanel<Panel_DungeonEntry>()->Invalidate();
  Panel_Activity::GetResResult(claimed, m);
  if (myInfo.Get() == &claimed) SetVisible(false);  // else it offers the next one
}

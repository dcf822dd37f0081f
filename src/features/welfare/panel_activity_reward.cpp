#include "features/welfare/panel_activity_reward.h"

#include "app/popups.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/welfare/activity_manager.h"
#include "net/messages/welfare.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_ActivityReward)

Ptr<Panel_ActivityReward> Panel_ActivityReward::Show(Shared<ActivityQuest> quest) {
  UI::GetPanel<Panel_ActivityReward>()->myInfo = std::move(quest);
  return UI::SetVisiblePanel<Panel_ActivityReward>(true);
}

void Panel_ActivityReward::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_ActivityReward::OnButtonClose},
          {"Close", &Panel_ActivityReward::OnButtonClose},
          {"Btn", &Panel_ActivityReward::OnBtnClick}});
}

void Panel_ActivityReward::OnOpen() {
  if (!myInfo) return;
  const bool isStamina = myInfo->ActiveType == ActivityQuest::Stamina;
  const bool isDue = !isStamina || StaminaWindow::CanGetPhysical();
  object->FindDeep("Label_Title")->Get<Label>()->SetText(TEXT::LABEL(isStamina ? "ActivityDPWC" : "ReceiveReward"));
  Child("stamina")->SetActive(isStamina);
  Child("tickets")->SetActive(!isStamina);
  Child<Label>("Label_Num")->SetText(TEXT::LABEL("Reward") + " " + myInfo->ResCnt());
  UI::SetGrey(Child("Sprite_Btn"), !isDue);

  auto description = Child<Label>("Label_Description");
  if (!isStamina) return description->SetText(TEXT::LABEL("ActivityTicketDes"));
  const StaminaWindow window = isDue ? *StaminaWindow::Current() : StaminaWindow::Next();
  description->SetText(Format(TEXT::LABEL("ActivityPhyDes"), "[844200]", window.start.ToString("HH : mm"),
                              window.end.ToString("HH : mm"), window.amount));
}

void Panel_ActivityReward::OnBtnClick() {
  ActivityManager::GetRes(*myInfo, Bind(this, &Panel_ActivityReward::GetResResult));
}

void Panel_ActivityReward::GetResResult(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  if (UI::IsPanelVisible<Panel_DungeonEntry>()) UI::GetPanel<Panel_DungeonEntry>()->Invalidate();
  const bool isStamina = m.Type == PKS_ZC_GET_ACTIVITY_REWARD::ActivityType::Physical;
  std::vector<GameManager::Gain> gains;
  for (auto& reward : m.Rewards)
    if (reward.Number > 0) gains.push_back({isStamina ? "体力" : "扫荡券", ToText(reward.Number)});
  if (gains.empty()) UI::FloatingMessage("ActivityNothingDue");
  GameManager::UpdateMsgDetail(std::move(gains), 1);
  SetVisible(false);
}

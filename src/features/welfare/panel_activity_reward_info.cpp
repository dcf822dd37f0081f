/*
 * Shows the name, amount and description of one reward next to the slot it belongs to. Show stores
 * the reward before making the panel visible, because OnOpen reads it and draws nothing without
 * one.
 */
#include "features/welfare/panel_activity_reward_info.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "player/card_info.h"
#include "ui/item_cell.h"
#include "ui/ui.h"

COMPONENT(Panel_ActivityRewardInfo)

void Panel_ActivityRewardInfo::Show(Shared<Share::CardInfo> reward, Ptr<Object> slot) {
  // An offset in the slot's own space, turned into a world position below.
  constexpr Vector3 Beside{-228, -60, 0};
  auto panel = UI::GetPanel<Panel_ActivityRewardInfo>();
  panel->cardInfo = std::move(reward);
  panel->SetVisible(true, true);
  panel->object->SetPosition(slot->ToWorld(Beside));
}

void Panel_ActivityRewardInfo::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_ActivityRewardInfo::OnButtonClose}});
}

void Panel_ActivityRewardInfo::OnOpen() {
  if (!cardInfo) return;
  ItemLook look = LookOf(*cardInfo);
  // The amount has its own label, so the cell leaves it out.
  look.count.clear();
  Child<ItemCell>("Slot")->Show(look);
  Child<Label>("Label_Name")->SetText(cardInfo->Name());
  Child<Label>("Label_Num")->SetText(TEXT::LABEL("Reward") + ToText(cardInfo->pileNum) + TEXT::LABEL("Num"));
  Child<Label>("Label_Description")->SetText(cardInfo->Describe());
}

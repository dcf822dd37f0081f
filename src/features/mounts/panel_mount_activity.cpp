/*
 * Presents the mount held in MountActivityManager::curPetInfo and lets the player buy or ride it,
 * view it with or without a rider, or jump to its entry in the gallery. OnOpen keeps the mount in
 * curPet and fills the labels once, and the click handlers then work on curPet. Afterwards
 * OnUpdate refreshes only the ride label, and it hides the panel when there was no mount to show.
 */
#include "features/mounts/panel_mount_activity.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/mount_preview.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_MountActivity)

void Panel_MountActivity::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Close", &Panel_MountActivity::OnButtonClose},
          {"Buy", &Panel_MountActivity::OnBuyClick},
          {"Ride", &Panel_MountActivity::OnRideClick},
          {"Detail", &Panel_MountActivity::OnDetailClick},
          {"Switch", &Panel_MountActivity::OnSwitchClick}});
}

void Panel_MountActivity::OnOpen() {
  curPet = MountActivityManager::curPetInfo;
  if (!curPet) return;
  mLabels["Name"]->SetText(curPet->Name());
  mLabels["Tips"]->SetText(TEXT::LABEL("MountActivityTips"));
  mLabels["Intro"]->SetText(curPet->Description());
  mSprites["Ride"]->object->SetActive(curPet->IsHave);
  mSprites["Buy"]->object->SetActive(!curPet->IsHave);

  const MountActivation way(*curPet);
  mLabels["Condition"]->SetText(curPet->IsHave ? "" : way.NeedOfItems());
  UI::UpdateItemIconSprite(mSprites["Coin"], MountActivation::Atlas, way.GetCoinSpriteName());
  mLabels["Price"]->SetText(ToText(way.amount));
  // Each opening starts with the rider view, whatever Switch was left at the last time.
  isSwitch = true;
  ShowModel();
}

void Panel_MountActivity::OnClose() { Child<MountPreview>("MainModel")->Clear(); }

void Panel_MountActivity::OnUpdate() {
  if (!curPet) return SetVisible(false);
  // m_riddenShown starts at -1, so a first IsEquip of 0 or 1 counts as a change and writes the
  // label, which OnOpen doesn't fill.
  if (std::exchange(m_riddenShown, curPet->IsEquip) != curPet->IsEquip)
    mLabels["RideTxt"]->SetText(TEXT::LABEL(curPet->IsRidden() ? "LEAVE" : "RIDE"));
}

void Panel_MountActivity::ShowModel() {
  auto stage = Child<MountPreview>("MainModel");
  if (isSwitch) stage->ShowRider(curPet->ID());
  else stage->ShowMount(curPet->ID());
}
void Panel_MountActivity::OnSwitchClick() {
  isSwitch = !isSwitch;
  ShowModel();
}

void Panel_MountActivity::OnBuyClick() {
  // While Ways() gives something, the player is shown those sources and no activation is
  // requested.
  if (auto ways = MountActivation(*curPet).Ways()) UI::ShowWaysToGet(ways, this);
  else curPet->Activate();
}
void Panel_MountActivity::OnRideClick() { PLAYER::ToggleRide(*curPet); }

void Panel_MountActivity::OnDetailClick() {
  auto gallery = UI::GetPanel<Panel_MountNew>();
  // The mount is set before the gallery is shown, because its opening picks the row from this
  // request; a gallery that is already visible chooses it at once.
  gallery->SetCurMount(curPet->ID());
  gallery->SetVisible(true);
}

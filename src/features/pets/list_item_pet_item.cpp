/*
 * Draws a pet as a small cell and answers a tap by its type: it asks for the pet to fight or be
 * called back, ticks it as food, or opens the preview. Mark keeps isSelected and the visible tick
 * in step. For food the tick changes at once, and Panel_PetQuality decides whether one more fits
 * and is told to redraw.
 */
#include "features/pets/list_item_pet_item.h"

#include "base/format.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/panel_pet_quality.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_widgets.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(ListItem_PetItem)

void ListItem_PetItem::Created() { Listen(object).click = Bind(this, &ListItem_PetItem::OnIconClick); }

void ListItem_PetItem::Init(Shared<PetInfoNew> pet, Type type) {
  petInfo = pet;
  myType = type;
  Child<PetPortrait>("Portrait")->Show(*pet);
  Child<Label>("Label_Count")->SetText(pet->IsPiece() && pet->PieceCount > 0 ? Format("x{0}", pet->PieceCount) : "");
  // Only the fight toggle can start ticked; in the other types this also clears a tick left from
  // an earlier Init.
  Mark(type == FightToggle && pet->IsEquip());
}

void ListItem_PetItem::Mark(bool selected) {
  isSelected = selected;
  Child("Ok")->SetActive(selected);
}

void ListItem_PetItem::Select() {
  SOUND::PlaySound("Sound/system/button_pick_up");
  Mark(true);
}

void ListItem_PetItem::OnIconClick() {
  if (myType == FightToggle) ToggleFighting();
  else if (myType == Feed) ToggleFeed();
  else Panel_PetPreviewNew::Show(petInfo, {.isChest = true});
}

// The tick changes once the server has confirmed it.
void ListItem_PetItem::ToggleFighting() {
  if (PLAYER::CanEquipPet()) petInfo->Fighting(!isSelected, nullptr);
  else UI::FloatingMessage("PetFSlotIsFull");
}

void ListItem_PetItem::ToggleFeed() {
  auto screen = UI::GetPanel<Panel_PetQuality>();
  // Unticking does not ask CanSelect, so it still works at the limit.
  if (isSelected) {
    Mark(false);
  } else if (screen->CanSelect()) {
    Select();
    GuideDoneList.Done();
  } else {
    UI::FloatingMessage("PetHighestQualityEXP");
  }
  screen->Invalidate();
}

/*
 * Lists the whole roster for choosing who fights, with the fight slots above it. Opening and
 * invalidating end in the same full redraw, and a tap on a slot calls its pet back. Slots count
 * from 0 in the code but from 1 in the names of the children.
 */
#include "features/pets/panel_pet_select.h"

#include "base/format.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "features/pets/list_item_pet_item.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_widgets.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_PetSelect)

void Panel_PetSelect::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Exit", &Panel_PetSelect::OnButtonClose}});
  for (int slot = 0; slot < PLAYER::kPetFightSlots; ++slot)
    Listen(Child(Format("Box/Slot{0}", slot + 1))).click = Bind(this, [this, slot] { OnClickIcon(slot); });
}

void Panel_PetSelect::OnInvalidate() {
  auto& pets = PLAYER::m_pet_list;
  FillList<ListItem_PetItem>(Child("Box/Scroll View/Table"), pets.Count(),
                             [&](auto& cell, int i) { cell.Init(pets[i], ListItem_PetItem::FightToggle); });
  for (int slot = 0; slot < PLAYER::kPetFightSlots; ++slot)
    Child<PetFightSlot>(Format("Box/Slot{0}", slot + 1))->Show(slot);
}

void Panel_PetSelect::OnClickIcon(int slot) {
  // Show() also hands back the pet of that slot; for an empty one the tap does nothing.
  if (auto pet = Child<PetFightSlot>(Format("Box/Slot{0}", slot + 1))->Show(slot)) pet->Fighting(false, nullptr);
}

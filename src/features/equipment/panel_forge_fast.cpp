/*
 * Shows a small prompt for one thing that can be forged and leads on to the forge window. Init
 * takes a list with the product first and its materials after it; CanForge checks those materials
 * against the bag, and the prompt closes when they no longer suffice. Both ways out go through
 * OnCloseClick, which also empties PLAYER::matForgeList.
 */
#include "base/text.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/panel_equip_forge.h"
#include "features/equipment/quick_equip.h"
#include "features/equipment/quick_prompts.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_ForgeFast)

void Panel_ForgeFast::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_ForgeFast::OnCloseClick}, {"Equip", &Panel_ForgeFast::OnForgeClick}});
  // The callback asks again and closes on a false answer alone, so materials that come back leave
  // the prompt open.
  Follow(Bind(this, &Panel_ForgeFast::CanForge), Bind(this, [this] {
           if (!CanForge()) OnCloseClick();
         }));
}
// Whether it can still be forged: materials may be gone.
bool Panel_ForgeFast::CanForge() {
  // The first card is the product and needs no stock. With a need of 3, holding 3 is enough and 2
  // is not.
  return std::all_of(list.begin(), list.end(), [this](auto& card) {
    return card == list[0] || PLAYER::HeldCount(card->ID()) >= card->ForgeNeedCnt;
  });
}
void Panel_ForgeFast::OnOpen() { object->SetLocalPosition({275, -23, 0}); }

void Panel_ForgeFast::Init(const PLAYER::CardList& forgeList) {
  list = forgeList;
  // The list must not be empty, as at() throws on a missing first card.
  auto& card = list.at(0);
  UI::UpdateItemIconSprite(Child<Sprite>("Sprite_Icon"), card->AtlasName(), card->IconName());
  PLAYER::UpdateItemEdge(Child<Sprite>("Sprite_Border"), *card);
  constexpr int longest = 6;
  auto name = Child<Label>("Label_EquipName");
  // A name of 7 characters is cut to its first 6 and two dots; one of 6 stays whole.
  name->SetText(TextLength(card->Name()) > longest ? TextPart(card->Name(), 0, longest) + ".." : card->Name());
  name->SetColour(COLOR_CARD::GetQualityColor(card->Quality()));
  Child<Label>("Sprite_Equip/Label_Equip")->SetText(TEXT::LABEL("dazao"));
}
void Panel_ForgeFast::OnForgeClick() {
  // Init gets the prompt's own list, so clearing matForgeList on closing doesn't touch what is
  // forged.
  UI::SetVisiblePanel<Panel_EquipForge>(true)->Init(list);
  OnCloseClick();
}
void Panel_ForgeFast::OnCloseClick() {
  // Clearing the list keeps the next OpenPrompts from asking again about the same materials.
  PLAYER::matForgeList.clear();
  SetVisible(false);
}

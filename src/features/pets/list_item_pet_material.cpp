/*
 * Draws one cost as an icon, a name and an amount: a plain price for gold, held against needed for
 * items and pets. The public methods work out border and amount and pass them to the private Show,
 * which also sets isResource. OpenTooltip relies on that flag: gold and pets open nothing, and for
 * the rest ShowItem has filled mCardInfo.
 */
#include "features/pets/list_item_pet_material.h"

#include "base/format.h"
#include "config/color.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/items/panel_item_detail.h"
#include "features/pets/pet_info_new.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "ui/icons.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(ListItem_PetMaterial)

void ListItem_PetMaterial::Show(const PetMaterial& cost, std::string_view border, std::string_view amount) {
  isResource = cost.isPet || cost.Id == PetMaterial::kGold;
  // isResource covers pets as well as gold, but only gold uses ResIcon; a pet is drawn through
  // Icon, as an item is.
  const bool isGold = isResource && !cost.isPet;
  mSprites["ResIcon"]->object->SetActive(isGold);
  mSprites["Icon"]->object->SetActive(!isGold);
  UI::UpdateItemIconSprite(mSprites["Icon"], cost.AtlasName(), cost.IconName());
  mSprites["Border"]->SetSpriteName(border);
  mLabels["Name"]->SetText(cost.Name());
  mLabels["Count"]->SetText(amount);
}

void ListItem_PetMaterial::ShowGold(const PetMaterial& gold) {
  const bool isShort = PLAYER::HeldCoin(CurrenciesType::GOLD) < gold.Count;
  Show(gold, "white", Format("{0}{1}[-]", isShort ? COLOR::NRed : COLOR::NCostYellow, gold.Count));
}

void ListItem_PetMaterial::ShowItem(const PetMaterial& item) {
  mCardInfo = PLAYER::GetMaterial(item.Id);
  Show(item, mCardInfo->BorderName(), UI::HeldOfNeeded(mCardInfo->CurrentCount(), item.Count));
}

void ListItem_PetMaterial::ShowPets(const PetMaterial& pets, int held) {
  // pets.data may be null, and then no PetInfoNew is built to ask for a border.
  Show(pets, pets.data ? PetInfoNew(pets.data).QualityBorder() : "", UI::HeldOfNeeded(held, pets.Count));
}

void ListItem_PetMaterial::OpenTooltip(const Vector3& place, Vector2 direction) {
  if (isResource) return Unselect();
  if (mCardInfo->Type == Share::Equipment) {
    auto tip = UI::SetVisiblePanel<Panel_EquipDetail>(true);
    tip->object->SetPosition(place);
    tip->Init(this, direction, false, false);
    return;
  }
  auto tip = UI::SetVisiblePanel<Panel_ItemDetail>(true);
  tip->object->SetPosition(place);
  tip->Init(this, direction, true, true, object->GetAbove<IPanel>());
}

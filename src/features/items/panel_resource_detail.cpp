/*
 * Fills a small panel with the icon, name and description of one currency, and closes it at the
 * next new touch. Init remembers the list cell that the panel speaks for and picks the icon, then
 * leaves the texts and the height to Show. Closing unselects that cell.
 */
#include "features/items/panel_resource_detail.h"

#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_new.h"
#include "features/mounts/pet_info.h"
#include "player/coin.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_ResourceDetail)

void Panel_ResourceDetail::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
}
void Panel_ResourceDetail::OnUpdate() {
  if (InputDevice::NewTouch()) Close();
}
void Panel_ResourceDetail::OnClose() {
  // myItem is emptied before Unselect runs, so if that call leads back here, or the panel closes
  // again, the cell is not unselected twice.
  if (auto cell = std::exchange(myItem, nullptr)) cell->Unselect();
}

void Panel_ResourceDetail::Show(std::string_view typeKey, std::string_view name, std::string_view detail) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  mLabels["Type"]->SetText(TEXT::LABEL(typeKey));
  mLabels["Name"]->SetText(name);
  auto& text = mLabels["Detail"];
  text->SetText(detail);
  constexpr int edge = 24;
  // The text is set before its height is read, so the background fits what is shown now. A label
  // at y = -60 with 90 of text gives 60 + 90 + 24 = 174.
  mSprites["Bg"]->SetHeight(static_cast<int>(-text->object->LocalPosition().y) + text->Height() + edge);
}

void Panel_ResourceDetail::Init(Ptr<ListItem_ItemNew> item, Vector2) {
  myItem = item;
  int id = item->resID;
  bool isExp = id == static_cast<int>(CurrenciesType::Exp);
  mLabels["TypeName"]->object->SetActive(isExp);  // a word in place of a picture
  mSprites["Icon"]->object->SetActive(!isExp);
  UI::UpdateItemIconSprite(mSprites["Icon"], Coin::QueryCoinAtlas(id), Coin::QueryCoinIcon(id));
  Show(isExp ? "Coin1" : "Resources", Coin::QueryCoinNameCN(id), Coin::QueryCoinDetail(id));
}

void Panel_ResourceDetail::Init_Pet(Ptr<ListItem_ItemNew> item, Vector2) {
  myItem = item;
  const Row& pet = item->mPetInfo->PetData;
  mLabels["TypeName"]->object->SetActive(false);
  mSprites["Icon"]->object->SetActive(true);
  UI::UpdateItemIconSprite(mSprites["Icon"], pet.Get("AtlasName"), pet.Get("IconName"));
  Show("Pet", pet.Get("PetName"), pet.Get("Description"));
}

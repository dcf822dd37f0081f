/*
 * Draws pieces of equipment: icons, frames, rows of stars and passing effects, the icon of a worn
 * slot, and a card that can be dragged. A drag makes a copy of the card and gives it the touch, so
 * the release reaches the copy, which then destroys itself. Two static signals tell listeners of
 * the start and the end.
 */
#include "features/equipment/equip_icon.h"

#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/core/copy.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/animator.h"
#include "features/equipment/reinforce.h"
#include "player/bag.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(ListItem_EquipIcon)
COMPONENT(UI_DragDropCard)

namespace EquipLook {
void ShowIcon(Ptr<Sprite> icon, const Row& card) {
  UI::UpdateItemIconSprite(icon, card.Get("AtlasName"), card.Get("icon"));
}
void ShowFramed(Ptr<Sprite> icon, Ptr<Sprite> frame, const Share::CardInfo& card) {
  ShowIcon(icon, card.Info);
  PLAYER::UpdateItemEdge(frame, card);
}
void ShowStars(const Object& row, int stars) {
  // 11 stars give tier 1 with 3 lit: three green ones, and white for the rest. Exactly 8 give tier
  // 1 with none lit, so the whole row is white.
  int tier = stars / DEF::EquipMaxStarPerLevel, lit = stars % DEF::EquipMaxStarPerLevel;
  for (int i = 0; i < row.ChildCount(); ++i)
    row.Child(i)->Get<Sprite>()->SetSpriteName(GetStarColor(i < lit ? tier : tier - 1));
}
std::string_view GetStarColor(int tier) {
  constexpr std::string_view kStars[] = {"star_white",  "star_green", "star_blue", "star_purple",
                                         "star_orange", "star_gold",  "star_pink", "star_red"};
  // ShowStars asks for tier -1 below the first full row and gets the black star from here.
  return tier >= 0 && tier < std::ssize(kStars) ? kStars[tier] : "star_black";
}
void PlayEffect(std::string_view name, Ptr<Object> parent, double seconds) {
  if (auto effect = OBJ::CreateObject("Effect/UI/effect/UI_effect/" + std::string(name), parent, true))
    engine::Destroy(effect, seconds);
}
}  // namespace EquipLook

void ListItem_EquipIcon::OnInvalidate(const Shared<Share::CardInfo>& info) {
  mCardInfo = info;
  Child("Sprite_Icon")->SetActive(bool(info));
  // Both updates below read the card, so an empty slot has to leave here.
  if (!info) return Child("Sprite_Event")->SetActive(false);
  // Sets mType, which UpdateImage reads for the mark, so it goes first.
  UpdateCardType();
  UpdateImage();
}
void ListItem_EquipIcon::UpdateCardType() {
  if (mCardInfo->Type == Share::Equipment) mType = IconType::Equip;
  if (mCardInfo->Type == Share::Fashion) mType = IconType::Fashion;
}
void ListItem_EquipIcon::UpdateImage() {
  EquipLook::ShowIcon(Child<Sprite>("Sprite_Icon"), mCardInfo->Info);
  Child("Sprite_Event")->SetActive(mType == IconType::Equip && PLAYER::CheckCardEvent(mCardInfo->type_id));
}

void UI_DragDropCard::OnDragStart() {
  if (!Allowed()) return;
  auto copy = engine::Copy(object, object->Parent());
  // The copy has the same parent, so the original's local position plus an offset sets it a little
  // apart.
  copy->SetLocal(object->LocalPosition() + Vector3{-35, 35, 1}, object->LocalRotation(), object->LocalScale());
  // These marks are switched off on the copy alone; the original keeps its own.
  if (auto card = copy->Find("Card_Small"))
    for (auto& [key, mark] : UI::GetUIElement<Widget>(card))
      if (key == "empty" || key == "new" || key == "isEquip" || key == "reinforce") mark->SetEnabled(false);
  if (auto motion = copy->Get<Animator>()) motion->SetEnabled(false);
  // From here on the touch belongs to the copy, and the original is neither moved nor released.
  Pointer::Touch().pressed = Pointer::Touch().dragged = copy;
  copy->Get<UI_DragDropCard>()->Prepare();
  copy->Get<UI_DragDropCard>()->OnDragDropStart();
  DragStartEvent(object);
}
void UI_DragDropCard::OnDragDropRelease(Ptr<Object>) {
  // This runs on the copy, so the card in its place survives. A cancelled drag ends the same way.
  engine::Destroy(object);
  ReleaseEvent(object);
}

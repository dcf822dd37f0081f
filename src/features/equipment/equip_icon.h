#pragma once
#include "engine/controls/drag_item.h"
#include "player/card_info.h"
#include "ui/view.h"

namespace engine {
class Sprite;
}

// How pieces look wherever they are shown.
namespace EquipLook {
void ShowIcon(Ptr<Sprite> icon, const Row& card);
void ShowFramed(Ptr<Sprite> icon, Ptr<Sprite> frame, const Share::CardInfo& card);
// Stars come in tiers of eight: those of the running tier lie over the full row of the one below.
void ShowStars(const Object& row, int stars);
std::string_view GetStarColor(int tier);
void PlayEffect(std::string_view name, Ptr<Object> parent, double seconds);  // of the folder of the screens' effects
}  // namespace EquipLook

// What is worn in a slot of the character's sheet, with a mark when it can be reinforced now.
class ListItem_EquipIcon final : public View {
 public:
  void OnInvalidate(const Shared<Share::CardInfo>& info);  // null: the slot is empty

  Shared<Share::CardInfo> mCardInfo;

 private:
  enum class IconType { Equip, Fashion };
  void UpdateCardType();
  void UpdateImage();
  IconType mType = IconType::Equip;
};

// A card that stays where it is while a copy follows the finger.
class UI_DragDropCard final : public DragItem {
 public:
  static inline Signal<Ptr<Object>> DragStartEvent, ReleaseEvent;  // of any card: with it, and with its copy
  void OnDragStart() override;
  void OnDragDropRelease(Ptr<Object> surface) override;
  void OnDragDropCancel() override { OnDragDropRelease(nullptr); }
};

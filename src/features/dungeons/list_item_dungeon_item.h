#pragma once
#include <string>

#include "config/data_list.h"
#include "ui/view.h"

class ItemCell;
namespace PLAYER {
struct RewardInfo;
}

// A monster, an item, a pet or a currency in the lists of dungeons. A touch tells more of it.
class ListItem_DungeonItem final : public View {
 public:
  enum ItemType { MONSTER, ITEM, PET, COIN };
  std::string Num;  // "": none is shown
  bool isBoss = false;

  void SetData(const Row& data) { mData = data; }  // of "Monster", "Card", "Pet" or "Currencies"
  void SetType(ItemType type) { mType = type; }
  void OnAvalidate(bool playAnim);  // draws it; it may pop up
  void Show(const PLAYER::RewardInfo& reward, bool playAnim = false);
  Routine PlayItemAnimator(float delaytime);  // pops up later, with a sound
  void OnClick();

 protected:
  void Created() override;

 private:
  void PopUp();
  Row mData;
  ItemType mType = MONSTER;
  Ref<ItemCell> m_cell;
  Ref<Object> m_boss;
};

// The picture and the grade of such a thing.
struct ItemLook LookOf(const Row& data, ListItem_DungeonItem::ItemType type);

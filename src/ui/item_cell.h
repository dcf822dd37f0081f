#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/callback.h"
#include "engine/core/component.h"
#include "ui/list.h"

namespace PLAYER {
struct RewardInfo;
}
namespace Share {
class CardInfo;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What an item slot shows.
struct ItemLook {
  std::string atlas, icon;
  int grade = 0;      // 1 white … 8 red; 0 = an empty frame
  std::string count;  // "" = no number
};
ItemLook LookOf(const Share::CardInfo& card);
ItemLook LookOf(const PLAYER::RewardInfo& reward);

// A picture in a slot (the shared part Slot); without an icon it is empty. It knows no item and opens no tooltip: the
// cell that does is ListItem_ItemNew, which rewards.h fills.
class ItemCell final : public Component {
 public:
  void Show(const ItemLook& look);
  void SetChosen(bool chosen);
  void SetLocked(bool locked);
  Callback<void()> click;

 protected:
  void Created() override;
  void Clicked() override { click(); }

 private:
  Ref<Sprite> m_grade, m_icon;
  Ref<Label> m_count;
  Ref<Object> m_chosen, m_lock;
};

// A row of the shared part on a list of its own: FillItems(Child("rewards"), looks).
class ListItem_ItemCell final : public Component {
 public:
  Ref<ItemCell> cell;

 protected:
  void Created() override;
};
void FillItems(UI::RowGroup group, const std::vector<ItemLook>& items);

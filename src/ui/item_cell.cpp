/*
 * Cards and rewards are first reduced to an ItemLook, so the slot itself needs to know neither.
 * Show() then paints icon, frame and number over what the last call left, which lets FillItems()
 * reuse its rows. Created() must have run before that, since it finds the children that the other
 * methods use.
 */
#include "ui/item_cell.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/card_info.h"
#include "player/reward_info.h"
#include "ui/icons.h"
#include "ui/text_format.h"

COMPONENT(ItemCell)
COMPONENT(ListItem_ItemCell)

ItemLook LookOf(const Share::CardInfo& card) {
  // A single card shows no number: pileNum 1 gives an empty text, pileNum 2 goes through
  // CellAmount().
  return {card.AtlasName(), card.IconName(), card.Quality(),
          card.pileNum > 1 ? UI::CellAmount(ToText(card.pileNum)) : ""};
}
ItemLook LookOf(const PLAYER::RewardInfo& reward) {
  // A reward whose table row has no positive quality still gets frame 1, as grade 0 would hide the
  // frame.
  return {reward.AtlasName, reward.Icon, std::max(1, reward.DataInfo.GetInt("Quality")), UI::CellAmount(reward.Num)};
}

void ItemCell::Created() {
  m_grade = object->Find("grade")->Get<Sprite>();
  m_icon = object->Find("icon")->Get<Sprite>();
  m_count = object->Find("count")->Get<Label>();
  m_chosen = object->Find("chosen");
  m_lock = object->Find("lock");
}
void ItemCell::Show(const ItemLook& look) {
  m_icon->object->SetActive(!look.icon.empty());
  UI::UpdateItemIconSprite(m_icon, look.atlas, look.icon);
  m_grade->object->SetActive(look.grade > 0);
  // Grades above 8 share the last frame: 11 gives "grade_8".
  if (look.grade > 0) m_grade->SetSpriteName("grade_" + ToText(std::min(look.grade, 8)));
  m_count->SetText(look.count);
}
// Show() leaves this mark and the lock alone, so a reused row keeps both until they are set again.
void ItemCell::SetChosen(bool chosen) { m_chosen->SetActive(chosen); }
void ItemCell::SetLocked(bool locked) { m_lock->SetActive(locked); }

void ListItem_ItemCell::Created() { cell = object->GetBelow<ItemCell>(); }

void FillItems(UI::RowGroup group, const std::vector<ItemLook>& items) {
  FillList<ListItem_ItemCell>(group, static_cast<int>(items.size()),
                              [&](auto& row, int i) { row.cell->Show(items[i]); });
}

/*
 * Holds the parts shared by the rankings on the board and clears a grid before a new list fills
 * it.
 */
#include "features/ranks/list_item_rank_item.h"

#include "engine/controls/scroll_view.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/ui.h"

void ListItem_RankItem::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  list = Child<ScrollView>("List");
  grid = Child<Grid>("List/Grid");
  bottom = Child("Bottom");
  bottom->SetActive(false);
}

void ListItem_RankItem::Select(const std::string&, const std::string&) {
  // Rows are only hidden, not destroyed, so a ranking built on this can fill them again.
  for (Object* row : grid->object->Children()) row->SetActive(false);
  for (auto part : {"List/empty", "absent", "Bottom"}) Child(part)->SetActive(false);
  list->Reset();
}
void ListItem_RankItem::Deselect() { bottom->SetActive(false); }

#include "ui/list.h"

#include "engine/controls/scroll_view.h"
#include "engine/controls/slide.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/table.h"
#include "ui/ui.h"

namespace UI {

// The shared part List: its picture shows while it has no rows, and it doesn't stay scrolled past its last one. A count
// below 0 means that the server hasn't answered yet, so nobody can tell whether there are any.
static void TidyList(Object& list, int count, bool shrunk) {
  auto view = list.Get<ScrollView>();
  if (!view) return;
  if (auto empty = list.Find("empty")) empty->SetActive(count == 0);
  if (shrunk && !view->Dragging()) view->Scroll(0);
}

void FillRows(RowGroup group, std::string_view folder, std::string_view className, int count,
              const std::function<void(Object& row, int index)>& fill) {
  std::string name = std::string(className) + "(Clone)";
  auto before = engine::Slide::RowsOf(*group.object);
  std::vector<Ref<Object>> rows;
  for (Object* child : group.object->Children())
    if (child->name == name) rows.push_back(child);
  const auto shown = std::ranges::count_if(rows, [](auto& row) { return row->Active(); });
  for (int i = 0; i < std::max(count, static_cast<int>(rows.size())); ++i) {
    if (i >= count) {
      rows[i]->SetActive(false);
      continue;
    }
    if (i >= static_cast<int>(rows.size())) {
      auto made = CreateItem(folder, className, group.object, {});
      if (!made) break;  // reported by the factory
      rows.push_back(made);
    }
    rows[i]->SetActive(true);
    Guarded("row", [&] { fill(*rows[i], i); });
  }
  if (auto grid = group.object->Get<Grid>()) grid->Reposition();
  else if (auto table = group.object->Get<Table>()) table->Reposition();
  if (auto list = group.object->Parent()) TidyList(*list, count, count < shown);
  engine::Slide::Begin(*group.object, std::move(before));
}

}  // namespace UI

#pragma once
#include <functional>

#include "engine/core/object.h"
#include "ui/class_name.h"

namespace UI {

// The holder of rows: an object, or the grid, table, … on it.
struct RowGroup {
  Ptr<Object> object;
  template <class G>
  RowGroup(const G& group) {
    if constexpr (std::is_convertible_v<G, Ptr<Object>>) object = group;
    else object = group->object;
  }
};

// The rows of one class below a group, reused by index: makes missing ones, hides the rest, lays out.
void FillRows(RowGroup group, std::string_view folder, std::string_view className, int count,
              const std::function<void(Object& row, int index)>& fill);

}  // namespace UI

struct ListOptions {
  std::string_view folder = "UI/ListItem/";
};

//   FillList<ListItem_Item>(grid, n, [&](auto& cell, int i) { cell.Init(items[i]); });
// A row that throws stays as it is; the others are filled.
template <class T, class F>
void FillList(UI::RowGroup group, int count, const F& fill, const ListOptions& options = {}) {
  UI::FillRows(group, options.folder, UI::NameOf<T>(), count,
               [&fill](Object& row, int index) { fill(*row.Get<T>(), index); });
}

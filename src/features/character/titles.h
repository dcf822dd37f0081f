#pragma once
#include "base/ordered_map.h"
#include "config/data_list.h"
#include "engine/core/math.h"

// A title that the player has earned.
struct Title {
  static constexpr int kWorn = 0, kNotWorn = -1;
  Title() = default;
  Title(int id, int isEquip);

  int id = 0;
  int isEquip = kNotWorn;
  Row data;  // the table may lack it
  bool IsWorn() const { return isEquip == kWorn; }
  int Order() const { return data ? data.GetInt("Order") : 0; }
};

engine::Color TitleOutline(const Row& title);  // of one that is written, not drawn

namespace PLAYER {
extern base::OrderedMap<int, Title> titleDic;  // the worn one first, then by their order
void TakeOffTitle(int titleID);
bool WearOrTakeOffTitle(int titleID);  // asks the server; else tells the player why not
}  // namespace PLAYER

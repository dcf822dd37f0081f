/*
 * Turns rewards into item looks, from the given index on; null entries are skipped, and an amount
 * below 1 counts as 1.
 */
#include "features/quests/reward_cells.h"

#include "base/number.h"
#include "ui/item_cell.h"

void FillRewards(UI::RowGroup group, const List<Shared<PLAYER::RewardInfo>>& rewards, int first) {
  std::vector<ItemLook> looks;
  for (int i = first; i < rewards.Count(); ++i)
    if (auto& reward = rewards[i])
      if (auto known = PLAYER::ParseReward(reward->ID, std::max(1, ToInt(reward->Num, 1))))
        looks.push_back(LookOf(*known));
  FillItems(group, looks);
}

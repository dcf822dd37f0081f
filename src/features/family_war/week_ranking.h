#pragma once
#include "features/ranks/list_item_rank_item.h"

// The families of one camp on the rank board, by what was contributed to them this week. The best two go to war.
class ListItem_FamilyWeekRankItem final : public ListItem_RankItem {
 public:
  void Select(const std::string& parent, const std::string& child) override;
  void Refresh() override;
};

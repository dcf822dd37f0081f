#pragma once
#include "features/family/family_info.h"
#include "features/ranks/list_item_rank_item.h"

// The families of one camp on the rank board, by all that was ever contributed to them.
class ListItem_FamilyRankItem final : public ListItem_RankItem {
 public:
  void Select(const std::string& parent, const std::string& child) override;
  void Refresh() override;

 private:
  int mCampType = 0;
};

// What a board says of a family beside its name.
struct FamilyRankTexts {
  std::string leader, level, contribution;
};

// A family in a ranking; a tap opens its card.
class ListItem_FamilyRankRes final : public View {
 public:
  void Init(Shared<FamilyInfo> info, const FamilyRankTexts& texts);

 private:
  void TargetDetail();
  Shared<FamilyInfo> mInfo;
};

// The same columns, on a row or on the board's line for the player's own family.
void ShowFamilyRank(Object& line, const FamilyInfo& family, const FamilyRankTexts& texts);

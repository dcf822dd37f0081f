#pragma once
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/ranks/list_item_rank_item.h"

// The players of one camp by their prestige. Its child tabs are named by the camps' ids.
class ListItem_CampRankItem final : public ListItem_RankItem {
 public:
  void Select(const std::string& parent, const std::string& child) override;
  void Refresh() override;
};

class ListItem_CampRank final : public View {
 public:
  void Init(const CampCelebrity& celebrity);

 private:
  void TargetDetail();
  int targetID = 0;
};
using ListItem_CampRankRes = ListItem_CampRank;  // the grid has the same rows as the leaderboard

// The players of one camp by what they did in the last honour battle.
class ListItem_HonorRankItem final : public ListItem_RankItem {
 public:
  void Select(const std::string& parent, const std::string& child) override;
  void Refresh() override;

 private:
  void RefreshRankList() { HonorBattleManager::GetRestRank(mCampType); }
  int mCampType = CampId::Freedom;
};

class ListItem_HonorRankRes final : public View {
 public:
  void Init(const HonorBattleManager::RankResInfo& info);
};

// For all rows that show a player of the camps.
void ShowCampMember(int uid);  // its equipment; a robot has none

#pragma once
#include <cstdint>

#include "net/messages/dungeons.h"
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_ZC_ADD_FRIEND;
namespace engine {
class Label;
}

// One fighter in the ranking by damage.
class ListItem_WorldBossRes final : public View {
 public:
  void Init(const PKS_ZC_DAMAGE_RANK& fighter, std::int64_t allDamage);

 private:
  void OnAddFriendBtnClick();
  void AddFriendResult(const PKS_ZC_ADD_FRIEND& m);

  int m_uid = 0;
};

// Back in the world after a boss: the player's rank and rewards, who struck last, and everybody's damage.
class Panel_WorldBossRes final : public IPanel {
 public:
  void Init(const PKS_ZC_DUNGEON_REWARD& m, const std::string& bossName);
  void OnAwake() override;
  void OnOpen() override;

 private:
  using BossPart = PKS_ZC_DUNGEON_REWARD::TEAM_BOSS_EXT_REWARD;
  void ShowOwnRank(int rank);
  void ShowKiller(const BossPart& boss);
  void ShowOwnRewards(const List<PKS_ZC_REWARD_ITEM>& rewards);
  bool ShowSum(const PKS_ZC_REWARD_ITEM& reward, std::string_view suffix);
  void ShowRanking(bool shown);
  void ShowSeconds(int left);
  Routine Open_delaytime(float delay);
  void OnRankBtnClick();

  UI::Elements<Label> mLabels;
};

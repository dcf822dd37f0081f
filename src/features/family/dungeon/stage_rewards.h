#pragma once
#include "ui/panel.h"
#include "ui/rewards.h"

// What a stage of the family's dungeon gives: for the first kill, to the best ten, and to all who had a share.
class Panel_FamilyDungeonRewardPreview final : public IPanel {
 public:
  void OnAwake() override;
  void Init(int stage);
};

// What it has given the player.
class Panel_FamilyDungeonRewardReceive final : public IPanel {
 public:
  using Rewards = std::vector<UI::Reward>;
  void OnAwake() override;
  void Init(const Rewards& firstKill, const Rewards& forDamage, const Rewards& forPassing, int rank);
};

// One reward of a preview, with what it is given for.
class ListItem_FamilyReward final : public View {
 public:
  void Init(const UI::Reward& reward, const std::string& caption);
};

#pragma once
#include "ui/panel.h"

namespace Arena {
struct RewardBand;
}

class ListItem_ArenaReward final : public View {
 public:
  void Init(const std::string& ico, int cnt);
};

// What a band of ranks gets each day.
class ListItem_ArenaRewardGroup final : public View {
 public:
  void Init(const Arena::RewardBand& band, bool isOwn);
};

// How the arena works, and what it pays.
class Panel_ArenaRules final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnRuleBackBtnClick() { SetVisible(false); }
};

#pragma once
#include "base/list.h"
#include "player/reward_info.h"
#include "ui/panel.h"

// What the player has won so far in a dungeon of experience or at the family's party.
class Panel_PVEReward final : public IPanel {
 public:
  void Init(const base::List<base::Shared<PLAYER::RewardInfo>>& rewards, int exp, int gold);
  void OnAwake() override;
  void OnOpen() override;
};

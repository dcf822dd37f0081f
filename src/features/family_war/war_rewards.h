#pragma once
#include "ui/panel.h"
#include "ui/rewards.h"

// What the war gives to its champion, the other finalist and the semi-finalists, and what else there is to win.
class Panel_FamilyBattleRewardPreview final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
};

// What the week has given the player: as a member of its family, and as one who leads it.
class Panel_FamilyBattleRewardReceive final : public IPanel {
 public:
  void OnAwake() override;
  void Init(const std::vector<UI::Reward>& forTheFamily, const std::vector<UI::Reward>& forLeading);
};

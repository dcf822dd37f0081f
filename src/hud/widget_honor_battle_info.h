#pragma once
#include "features/camps/honor_battle_manager.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The three best players of the camps' battle for honour.
class Widget_HonorBattleInfo final : public View {
 public:
  void UpdatePlayerInfo();
  void UpdateSingleInfo(const HonorBattleManager::RankInfo& rank, int place);  // 1 to 3

 protected:
  void Created() override;
  void Enabled() override;

 private:
  struct Info {
    Ref<Label> Name, Score;
    Ref<Sprite> Camp;
    Ref<Object> Parent;
  } m_places[3];
};

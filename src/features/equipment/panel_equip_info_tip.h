#pragma once
#include "features/equipment/equip_checks.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What whole suits give, for stars or for jewels: the step that is reached, and the next one. The next tap closes it.
class Panel_EquipInfoTip final : public IPanel {
 public:
  enum class Mode { RaiseStar, Inlay };
  // Then show it. Null: the player's own equipment; a list must live as long as it shows.
  void Init(Mode mode, base::Ptr<const PLAYER::EquipList> equipList);

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;

 private:
  void ShowStep(const std::string& part, const Row& step, int count, int needed);
  Mode mMode = Mode::RaiseStar;
  base::Ptr<const PLAYER::EquipList> equipList;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};

#pragma once
#include <string_view>

#include "base/list.h"
#include "engine/core/math.h"
#include "features/dungeons/conditions.h"
#include "ui/panel.h"

// One line of the tracker.
class ListItem_DungeonTrackItem final : public View {
 public:
  void SetIcon(std::string_view icon);
  void Show(std::string_view title, std::string_view content, const Color& colour);
};

// What a run asks for, and how far it is: beside the fight.
class Panel_DungeonConditionTrack final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;

 private:
  void ShowExperience();
  base::List<PLAYER::VictoryCondition> m_limits;  // those with a time
  base::List<PLAYER::StarCondition> m_stars;      // that are not earned yet, and can be counted
};

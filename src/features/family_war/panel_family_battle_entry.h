#pragma once
#include "features/family_war/war_schedule.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The war's own screen: the week's bracket, and whatever the player can do in the present state.
class Panel_FamilyBattleEntry final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;

 private:
  void DrawBracket();
  void UpdateBtnState();
  void OnEntryClick();
  void OnTeamClick();
  void OnRewardPreviewClick();
  void OnGetRewardClick();
  void OnChampionClick();
  void OnRankClick();
  void OnInfoClick();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  WarSchedule::State m_shownState{};
  bool m_buttonWatches = false;  // the big button leads to watching
  bool IsUpdateStartBtn = false;
};

// Which of the two semi-finals to watch.
class Panel_FamilyBattleWatch final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;

 private:
  void Watch(int match);
  void OnABClick() { Watch(0); }
  void OnCDClick() { Watch(1); }
};

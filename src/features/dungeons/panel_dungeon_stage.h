#pragma once
#include "features/dungeons/dungeon_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

class DungeonMap;
class StarBoxes;
class TabBar;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

// One area in the list of Panel_DungeonStage.
class ListItem_DungeonStages final : public View {
 public:
  void Init(Shared<DungeonMap> map, bool isOpen, int mode);
  void OnClick();
  void SetSelected(bool selected);
  Shared<DungeonMap> Info;
  bool IsLock = false;

 protected:
  void Created() override;

 private:
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};

// The areas with their stages for one player, and the boxes for the stars won there.
class Panel_DungeonStage final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  void SwitchTab(bool isNormal);  // ordinary or elite ones
  void SwitchMap(int index);      // from 0
  void OnStageChanged(Ptr<ListItem_DungeonStages> stage);
  void OnBoxOpen(int number);

 private:
  void OnTab(int index);
  void UpdateStageList();
  void UpdateItemsList();
  void UpdateSliderValue();
  void UpdateTabEvent();
  void UpdateEnergy();
  const DungeonMap& Map() const;

  Ref<TabBar> m_tabs;
  Ref<Grid> m_stages, m_items;
  Ref<ScrollView> m_scroll;
  Ref<Label> m_title, m_star, m_energy, m_locked;
  Ref<StarBoxes> m_boxes;
  Ref<ListItem_DungeonStages> m_current;
  int m_mode = DEF_DUNGEON::Normal;
};

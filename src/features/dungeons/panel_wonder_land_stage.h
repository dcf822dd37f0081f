#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class StarBoxes;
class WLDungeonInfo;
class WonderLandMap;
namespace engine {
class Grid;
class Label;
class Sprite;
}  // namespace engine

// One stage of a map: its boss.
class ScrollViewItem_WonderLandMonster final : public View {
 public:
  Shared<WLDungeonInfo> Info;
  void OnAvalidate();
  void UpdateState(bool isSelect);
  void OnClick();

 protected:
  void Created() override;

 private:
  UI::Elements<Sprite> mSprites;
};

// The stages of one map of the wonderland, what each gives, and the boxes for its stars.
class Panel_WonderLandStage final : public IPanel {
 public:
  int PageIndex = 0;       // of the map, from 0
  int SelectedIndex = -1;  // of the stage to choose with the next refresh; -1: the next one to play
  void UpdateRestTime();
  void OnBoxReward();  // the server has opened the requested box

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void SelectMonsterItem(const WLDungeonInfo& dungeon);
  void OnClickEnter();
  void OnClickBuyEnterCnt();
  void OnClickInstruction();
  void OnPageClick(Ptr<Object> arrow);
  void OnBoxOpen(int number);
  void AfterClose() override;
  void OnCloseClick();

 private:
  WonderLandMap& Map() const;
  void ScrollToChosen();
  void ShowDungeon();
  void ShowBoxes();
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<WLDungeonInfo> mCurDungeon;
  Ref<Grid> m_bosses;
  Ref<StarBoxes> m_boxes;
};

#pragma once
#include "features/dungeons/dungeon_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

class TabBar;
namespace engine {
class CentreOnChild;
class Grid;
class Label;
class Sprite;
}  // namespace engine

// A stage as a place on the picture of its area.
class ListItem_DungeonPlace final : public View {
 public:
  void Init(Shared<DungeonInfo> info);
  void OnDungeonClick();

 protected:
  void Created() override;

 private:
  UI::Elements<Sprite> mSprites;
  Shared<DungeonInfo> m_dungeon;
};

// The picture of one area.
class ScrollViewItem_DungeonMap final : public View {
 public:
  int PageIndex = 0;  // of the area, from 0
  void Show(int index, int mode);
};

// The areas as pictures, a page each; Panel_DungeonStage shows the same as a list.
class Panel_DungeonMap final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnInvalidate() override;
  void OnPageClick(Ptr<Object> arrow);
  void OnCloseClick() { SetVisible(false); }

  // --- nothing in the game calls this
  void ClearDungeonMap();  // the next refresh makes its pages anew

 private:
  void OnMode(int index);
  void FinishEvent();
  int Pages() const;
  void ShowPage();
  Ref<Grid> m_pages;
  Ref<CentreOnChild> m_centre;
  Ref<TabBar> m_tabs;
  int m_mode = DEF_DUNGEON::Normal;
  int m_page = 0;
};

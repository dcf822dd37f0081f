#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class DungeonInfo;
namespace engine {
class CentreOnChild;
}

// One dungeon of the strip. A tap asks for its teams.
class ListItem_TeamDungeonItem final : public View {
 public:
  void OnInvalidate(Shared<DungeonInfo> info, int index);
  void OnClickImg();

  int Index = 0;
  static GuideCallBackWrapper GuideDoneList;

 private:
  Shared<DungeonInfo> mInfo;
};

// The dungeons of one kind side by side, with one of them in the middle, and the entries that are left.
class TeamDungeonStrip : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;
  void Init(int mode);  // a kind of DEF_DUNGEON
  void UpdateGrid();

  bool isUpdate = false;  // the guide has lifted a row out of the grid

 protected:
  virtual void UpdateRestTime(int mode);
  int mMode = 0;

 private:
  int CentredIndex() const;  // −1: none
  void CentreOn(int index);
  void OnLeftClick();
  void OnRightClick();
  void OnDescriptionClick();

  Ref<Object> mGrid, m_left, m_right;
  Ref<CentreOnChild> mCenter;
  int mItemCnt = 0;
};

// Of the three ordinary kinds, whose entries can be bought, and of the tower.
class Panel_TeamDungeonItem final : public TeamDungeonStrip {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void Init(int mode);

 private:
  void UpdateRestTime(int mode) override;
  void OnAddClick();

  Ref<Object> effObj;
};

// Of the dungeons that teams defend.
class Panel_TeamGuardDungeon final : public TeamDungeonStrip {
 public:
  void OnAwake() override;
};

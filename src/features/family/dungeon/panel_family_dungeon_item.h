#pragma once
#include "ui/panel.h"

class DungeonInfo;
namespace engine {
class CentreOnChild;
}

// The stages of the family's dungeon as a row of cards, three of which are seen at a time.
class Panel_FamilyDungeonItem final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;
  void Init();

 private:
  int Centred() const;
  void Centre(int place);  // as near to it as leaves a card on either side
  Routine DelayCenterOn();
  void OnLeftClick() { Centre(Centred() - 1); }
  void OnRightClick() { Centre(Centred() + 1); }
  void OnAddClick();
  void OnDescriptionClick();

  Ref<CentreOnChild> mCenter;
  Ref<Object> mLeft, mRight;
  int mItemCnt = 0;
};

class ListItem_FamilyDungeonItem final : public View {
 public:
  void OnInvalidate(const DungeonInfo& info, int index);
  int Index = 0;

 private:
  void OnClickImg();
  int m_stage = 0;  // 0 while it is locked
};

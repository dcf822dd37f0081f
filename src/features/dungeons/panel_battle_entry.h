#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

// One way to fight, on Panel_BattleEntry.
class ListItem_BattleEntryItem final : public View {
 public:
  enum class Kind { Dungeon, WonderLand, Arena, Several };
  Kind Type = Kind::Dungeon;
  void OnInvalidate();
  void OnClickImg();
  static GuideCallBackWrapper GuideDoneList;

 private:
  bool IsOpen() const;
};

// Ways to fight, on two pages; the arena opens it.
class Panel_BattleEntry final : public IPanel {
 public:
  int PageIndex = -1;  // 0 or 1
  void OnAwake() override;
  void OnInvalidate() override;
  void OnPageClick(Ptr<Object> arrow);
  void PlayAnim();  // it grows into its place, also when it is shown already
  void OnCloseClick() { SetVisible(false); }
};

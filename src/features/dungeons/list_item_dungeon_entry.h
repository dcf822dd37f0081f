/*
 * Declares the button for one of four dungeon screens; Mode picks which, Single unless set.
 */
#pragma once
#include "features/quests/guide_hook.h"
#include "ui/view.h"

// One way into dungeons, on Panel_Battle.
class ListItem_DungeonEntry final : public View {
 public:
  enum class Type { Single, Benefit, WonderLand, Team };
  Type Mode = Type::Single;
  void OnInvalidate();
  void OnClickImg();
  static GuideCallBackWrapper GuideDoneList;
};

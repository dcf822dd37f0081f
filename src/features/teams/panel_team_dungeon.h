#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

// The card of one of the three kinds of ordinary team dungeons.
class ListItem_TeamDungeonEntry final : public View {
 public:
  void OnInvalidate();
  void OnClickImg();

  int dungeonType = 0;
  static GuideCallBackWrapper GuideDoneList;
};

class Panel_TeamDungeon final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void Init();
};

#pragma once
#include "ui/panel.h"

class ListItem_DungeonEntry;

// The kinds of dungeons to choose from.
class Panel_Battle final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnInvalidate() override;

 private:
  std::vector<Ref<ListItem_DungeonEntry>> mDungeonList;
};

// Keeps touches from the skills; nothing opens it.
class Panel_SkillMask final : public IPanel {
 public:
  void OnAwake() override;
};

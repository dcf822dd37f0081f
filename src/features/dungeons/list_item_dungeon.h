#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/view.h"

class DungeonInfo;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// One stage of an area.
class ListItem_Dungeon final : public View {
 public:
  void Init(Shared<DungeonInfo> info, bool isSelect);
  void OnItemClick();
  static GuideCallBackWrapper GuideDoneList;

 protected:
  void Created() override;

 private:
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<DungeonInfo> mCurDungeon;
};

// Lights so many of the sprites "Star1" to "Star3".
void ShowStars(const UI::Elements<Sprite>& sprites, int stars);

#pragma once
#include "features/dungeons/dungeon_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// One of the three daily kinds: gold, experience and treasure.
class ListItem_BenefitDungeonEntry final : public View {
 public:
  enum class Type { Gold, Exp, Treasure };
  Type Mode = Type::Gold;
  void OnInvalidate();
  void OnClickImg();
};

class Panel_BenefitDungeon final : public IPanel {
 public:
  void Init() { Invalidate(); }
  void OnAwake() override;
  void OnInvalidate() override;
  void OnOpen() override;
};

// One dungeon of such a kind.
class ListItem_BenefitDungeonItem final : public View {
 public:
  void OnInvalidate(Shared<DungeonInfo> info);
  void OnClickImg();

 private:
  Shared<DungeonInfo> mInfo;
};

// All dungeons of such a kind, and how often they can be entered today.
class Panel_BenefitDungeonItem final : public IPanel {
 public:
  static std::string LandOf(int mode);  // its picture in UI/Texture/Land
  void Init(int mode);                  // a type of DEF_DUNGEON
  void UpdateRestTime(int mode);
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnAddClick();
  void OnDescriptionClick();

 private:
  void UpdateEnergy();
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  int mMode = DEF_DUNGEON::Coin;
};

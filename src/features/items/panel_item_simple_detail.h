#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// What an item is that the player only looks at, such as a material of a recipe.
class Panel_ItemSimpleDetail final : public IPanel {
 public:
  enum class Mode { Up, Down, Center };
  // Then show it.
  void Init(Shared<Share::CardInfo> card, Mode mode, bool enableMaterial, Ptr<IPanel> prevPanel);
  void Close() { SetVisible(false); }
  void ClickGetWay();

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;

  Vector2 DownOffset, UpOffset;  // of the panel, by the template

 private:
  Mode mMode = Mode::Down;
  Shared<Share::CardInfo> mCardInfo;
  bool mEnableMaterial = false;  // it may say where the item can be got
  Ref<IPanel> mPrevPanel;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> mBtns;
};

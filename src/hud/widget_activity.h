#pragma once
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Sprite;
}

// A folding menu of current events.
class Widget_Activity final : public View {
 public:
  void RedDotInvalidate();
  void HideActivityRedDot();
  void OnToggleClick();
  void OnActivityClick();

  // --- nothing in the game calls these
  void OnInvalidate() { RedDotInvalidate(); }
  bool IsMenuVisible() const { return isMenuVisible; }

 protected:
  void Created() override;

 private:
  void SetRed(std::string_view key, bool on);
  UI::Elements<Sprite> mSprites;
  Ref<Object> menuGO;
  bool isMenuVisible = false;
};

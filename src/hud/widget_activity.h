#pragma once
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Sprite;
}

// A folding menu of what goes on these days.
class Widget_Activity final : public View {
 public:
  void OnInvalidate() { RedDotInvalidate(); }
  void RedDotInvalidate();
  void HideActivityRedDot();
  bool IsMenuVisible() const { return isMenuVisible; }
  void OnToggleClick();
  void OnActivityClick();

 protected:
  void Created() override;

 private:
  void SetRed(std::string_view key, bool on);
  UI::Elements<Sprite> mSprites;
  Ref<Object> menuGO;
  bool isMenuVisible = false;
};

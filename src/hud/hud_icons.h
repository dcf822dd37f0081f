#pragma once
#include "ui/view.h"

namespace engine {
class Sprite;
}

// Opens the mailbox; a dot says that there is mail to read.
class Widget_Email final : public View {
 public:
  void HideRedDot();

  // --- nothing in the game calls this
  void OnInvalidate();

 protected:
  void Created() override;

 private:
  void OnBtnClick();
  Ref<Object> redDot;
};

// On the picture of the bag: changes it when the bag is nearly full, and marks it while something new is inside.
class InvenUpdateCheck final : public Component {
 public:
  Ref<Object> newItem;

 protected:
  void Started() override;
  void Frame() override;

 private:
  Ref<Sprite> img;
  float m_elapsedTime = 0;
};

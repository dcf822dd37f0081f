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

// On the picture of the bag: another one when the bag is nearly full, and a mark while there is something new in it.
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

#pragma once
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
class Tween;
}  // namespace engine

// Closes a panel when its object is touched.
class UI_TouchClose final : public Component {
 public:
  Ref<IPanel> panel;

 protected:
  void Pressed(bool down) override;
};

// A page's mark or tab button, lit while it is on.
class ListItem_PageBtn final : public Component {
 public:
  bool isEnable = false;

  // --- nothing in the game calls this
  void Toggle();

 protected:
  void Created() override;

 private:
  Ref<Object> sprite_on;
};

// Dice that blur for a moment when they are tapped.
class SZ final : public Component {
 public:
  bool switchFlag = true;

 protected:
  void Clicked() override;
};

// Passes two animated values on to its object's filled sprite.
class UIEffect_ActiveBuff final : public Component {
 public:
  float fillAmount = 0;
  bool flip = false;

 protected:
  void Created() override;
  void Frame() override;

 private:
  Ref<Sprite> targetSprite;
};

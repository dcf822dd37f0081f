#pragma once
#include <string>

#include "engine/operation.h"
#include "engine/math.h"

namespace engine {

enum class ButtonState { Normal, Hover, Pressed, Disabled };

// Shows how it is touched, by sprite or by colour, on `target` or the widget beside it. Its click handlers run before
// the object's listeners and rest while it is disabled.
class Button : public Component {
 public:
  WidgetEvent click;
  std::string clickOperation;  // from the template

  std::string normalSprite, hoverSprite, pressedSprite, disabledSprite;  // "" = stays as it is
  Color normalColour, hoverColour, pressedColour{0.78f, 0.78f, 0.78f}, disabledColour{0.5f, 0.5f, 0.5f};
  base::Ref<Object> target;

  ButtonState State() const { return m_state; }
  void Show(ButtonState state);

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Pressed(bool down) override;
  void Hovered(bool over) override;
  void Clicked() override;

 private:
  ButtonState m_state = ButtonState::Normal;
  bool m_known = false;  // the widget's own look has been read
};

// Shrinks the object while it is pressed.
class PressScale : public Component {
 public:
  float pressed = 0.94f;
  float seconds = 0.1f;

 protected:
  void Disabled() override;
  void Pressed(bool down) override;

 private:
  Vector3 m_normal{1, 1, 1};
  bool m_down = false, m_known = false;
};

}  // namespace engine

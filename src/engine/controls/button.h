#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/operation.h"

namespace engine {
class Widget;

enum class ButtonState { Normal, Hover, Pressed, Disabled };

// Runs its click handlers, before the object's listeners, unless it is disabled. Shows its state by changing the sprite
// or colour of `target`, or of the first widget on or below its object.
class Button : public Component {
 public:
  WidgetEvent click;
  std::string clickOperation;  // named by the template

  // How the widget looks in each state; "" and kKeep change nothing.
  static constexpr Color kKeep{0, 0, 0, -1};
  std::string normalSprite, hoverSprite, pressedSprite, disabledSprite;
  Color normalColour = kKeep, hoverColour = kKeep, pressedColour = kKeep, disabledColour = kKeep;
  base::Ref<Widget> target;

 protected:
  void Created() override;
  void Disabled() override;
  void Switched() override;
  void Pressed(bool down) override;
  void PressLost() override;
  void Hovered(bool over) override;
  void Clicked() override;

 private:
  void Show(ButtonState state);
  void Rest() { Show(m_over ? ButtonState::Hover : ButtonState::Normal); }
  ButtonState m_state = ButtonState::Normal;
  bool m_over = false;  // the mouse is over it
  // What the widget showed before and what the button has put in its place; code may change the widget meanwhile.
  std::string m_ownSprite, m_shownSprite;
  Color m_ownColour, m_shownColour = kKeep;
};

// Shrinks the object while it is pressed.
class PressScale : public Component {
 public:
  float pressed = 0.94f;
  float seconds = 0.08f;

 protected:
  void Disabled() override;
  void Pressed(bool down) override;
  void PressLost() override { Release(); }

 private:
  void Release();
  Vector3 m_normal;
  bool m_down = false;
};

}  // namespace engine

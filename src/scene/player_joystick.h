#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Joystick;
}

// On "VirtualJoystick": turns the stick's positions into steps of the player's character.
class PlayerJoystick : public Component {
 public:
  bool Enable = false;  // since the first movement
  void JoystickTouchStart(Joystick& stick);
  void JoystickStart(Joystick& stick);
  void JoystickMove(Joystick& stick);
  bool CheckChanged(float x, float y);  // clearly another position than at the last call
  void CheckMoved(float x, float y);

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  Ref<Joystick> m_stick;
  Vector2 mLastOffset;
};

// On the joystick: lets it appear (1) and fade out (2), and then switches it off.
class JoystickFadeInOut : public Component {
 public:
  int Mode = 0;
  void FadeIn();
  void FadeOut();

 protected:
  void Created() override;
  void Frame() override;

 private:
  float mFadeTime = 0.5f;
};

#pragma once
#include "engine/core/component.h"

// Turns its object while that is shown: a line is on its way.
class AnimSending final : public Component {
 protected:
  void Frame() override;
};

// Fills the sprite beside it in steps, again and again: somebody speaks.
class AnimVoiceFillAmount final : public Component {
 public:
  void Play();
  void Stop();

 protected:
  void Frame() override;

 private:
  void SetFill(float amount);
  bool mStart = false;
  float mStartTime = 0;
};

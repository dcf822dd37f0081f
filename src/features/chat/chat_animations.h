#pragma once
#include "engine/core/component.h"

// Something that moves a little in every frame between Play and Stop.
class AnimBase : public Component {
 public:
  void Play();
  void Stop();

 protected:
  void Frame() override;
  virtual void OnUpdate() {}
  virtual void OnStop() {}
  virtual void OnPlay() {}
  double mStartTime = 0;

 private:
  bool mStart = false;
};

// Turns its object: a line is on its way.
class AnimSending final : public AnimBase {
 public:
  void Show(bool isShown);  // turning, or not at all

 private:
  void OnUpdate() override;
};

// Fills the sprite beside it in steps, again and again: somebody speaks.
class AnimVoiceFillAmount final : public AnimBase {
  void OnUpdate() override;
  void OnStop() override { SetFill(1); }
  void OnPlay() override { SetFill(0); }
  void SetFill(float amount);
};

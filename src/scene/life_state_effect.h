#pragma once
#include "engine/core/component.h"

namespace engine {
class Picture;
class TweenAlpha;
}  // namespace engine

// A picture over the whole screen that pulses while the player's life runs low.
class LifeStateEffect : public Component {
 protected:
  void Enabled() override;
  void Frame() override;

 private:
  Ref<Picture> texture;
  Ref<TweenAlpha> ta;
  float hpAmout = 1;
};

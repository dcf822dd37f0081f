#pragma once
#include <algorithm>
#include <cmath>

// How the fills of gauges follow their values: fast at first, then ever slower. True once it is there.
inline bool EaseFill(Sprite& sprite, float target, float seconds, float speed) {
  constexpr float Near = 0.001f;
  float fill = sprite.FillAmount();
  fill += (target - fill) * std::min(1.0f, seconds * speed);
  const bool there = std::abs(target - fill) < Near;
  sprite.SetFillAmount(there ? target : fill);
  return there;
}

#pragma once
#include <algorithm>
#include <cmath>

// Lets the fill of a gauge follow its value: fast at first, then ever slower. Returns true once it is there.
inline bool EaseFill(Sprite& sprite, float target, float seconds, float speed) {
  constexpr float Near = 0.001f;
  float fill = sprite.FillAmount();
  fill += (target - fill) * std::min(1.0f, seconds * speed);
  const bool there = std::abs(target - fill) < Near;
  sprite.SetFillAmount(there ? target : fill);
  return there;
}

#pragma once
#include "player/nature.h"

// Milliseconds for a unit of the way. The server needn't name an actor's speed.
inline int SpeedOf(const Nature& nature) {
  constexpr int Ordinary = 320;
  return nature.ContainKey(NatureType::speed) ? nature[NatureType::speed] : Ordinary;
}

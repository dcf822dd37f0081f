#pragma once
#include "config/nature_type.h"
#include "player/nature.h"
#include "player/player.h"

// One of the player's attributes; 0 for one that the server hasn't sent.
inline int PlayerAttribute(NatureType type) {
  auto nature = PLAYER::Nature();
  return nature && nature->ContainKey(type) ? (*nature)[type] : 0;
}

#pragma once
#include <string>

#include "tour/player.h"

namespace tour {

// The buttons around the player's portrait, which unfolds them.
inline void OpenFromThePortrait(const std::string& entry) {
  if (!CanTap("Widget_Action_new/" + entry)) Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Action_new/" + entry);
}

}  // namespace tour

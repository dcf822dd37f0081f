#pragma once
#include "tour/player.h"

namespace tour {

// The family's tab of the society screen, from wherever the player is in the world.
inline void OpenFamilyPage() {
  if (CanTap("Panel_FamilyDetail/Sprite_Quit")) return;
  CloseScreens();
  if (!CanTap("Sprite_Guild")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Guild");
  Tap("Panel_Camp/TabGroup/Tab2");
}

}  // namespace tour

/*
 * Brings up the weddings' tab with the taps a player would make, and finds somebody in the
 * practice company to marry.
 */
#pragma once
#include "practice/company.h"
#include "tour/player.h"
#include "tour/servers.h"

namespace tour {

// The weddings' tab of the society screen.
inline void OpenWeddingPage() {
  if (Sees("Sprite_WeddingApply")) return;
  // Sprite_Guild may be out of reach until the player's widget has been tapped.
  if (!CanTap("Sprite_Guild")) Tap("Widget_Hud_Player/Texture_job");
  Tap("Sprite_Guild");
  Tap("Panel_Camp/Tab3");
}

// Takes the first one near who is online and whose Gender differs from the player's own.
inline practice::Player& Sweetheart() {
  const std::string& own = OnServer().Job().Text("Gender");
  for (auto* one : practice::CompanyNear(ServerWorld(), 60, practice::CompanySize))
    if (one->Job().Text("Gender") != own && practice::IsOnline(ServerWorld(), one->Uid())) return *one;
  throw Lost("nobody is there to marry");
}

}  // namespace tour

#pragma once
#include <string>
#include <vector>

#include "base/ref.h"

class IPanel;

// The pets that fight beside the player, as the advice on becoming stronger rates and shows them.
struct FightingPet {
  int level = 0, stars = 0, quality = 0, score = 0;
  std::string atlas, icon;
};
std::vector<FightingPet> FightingPets();

enum class PetWork { Level, Stars, Quality };
base::Ptr<IPanel> ImprovePet(int index, PetWork work);  // opens the screen for it

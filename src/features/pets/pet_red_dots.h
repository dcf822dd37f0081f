#pragma once
#include "features/pets/pet_list.h"

// Whether there is something to do for the player's pets. What can be done for one of them, its record says.
namespace PLAYER {

bool PetRefineOpen();
bool PetLevelUpOpen();
bool PetRaiseStarOpen();
bool PetReviveOpen();        // hatching
bool RefinePetGoldEnough();  // for eating the cheapest pet

// The fighting pets that are ready for a step, and whether the player can take it.
struct PetsReady {
  Pets pets;
  bool open = false;

  // --- nothing in the game calls this
  bool Lit() const { return open && !pets.empty(); }
};
bool FightPetRedDot();  // a place to fight is free, and there is a pet for it

// --- nothing in the game calls these
PetsReady QualityRedDot();
PetsReady LevelRedDot();
PetsReady StarRedDot();
PetsReady HatchRedDot();
Pets PieceRedDot();  // exactly complete
bool PetRedDot();    // any of the above, or a free draw

}  // namespace PLAYER

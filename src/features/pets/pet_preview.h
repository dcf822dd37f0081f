#pragma once

// Show a pet, its pieces or a mount large, by a row of "Pet" or "PetMounts".
void ShowPetPreview(int typeID);  // one that a quest promises
void ShowRewardPet(int typeID);   // one among rewards or goods

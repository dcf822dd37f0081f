#pragma once
#include "base/ordered_map.h"
#include "features/pets/pet_list.h"

// Assist slots: the pets in them lend the player some of their strength. When the slots first open, the client fills
// them by itself, and the pet screen makes a show of it.
namespace PLAYER {

extern Pets curHelpPetList;                                // in the order of their slots
extern base::OrderedMap<int, int> petHelpLevelConditions;  // slot from 1 → the level that opens it
extern int curPetHelpIndex;  // the HelpIndex that the pet had when the last request was sent; 1 before the first

void InitPetHelp();
void ForgetPetHelp();
bool PetHelpIsUnlock();
int PetHelpUnlockCount();
bool CanAddHelpPet();
void AddHelpPet(const base::Shared<PetInfoNew>& pet);     // the server has put it into a slot …
void RemoveHelpPet(const base::Shared<PetInfoNew>& pet);  // … or to rest

// --- the first filling; changes of the player's power wait for its end
extern bool isFirstInitPetHelp;   // it is under way
extern bool isPetHelpAnimFinish;  // the player has seen it
extern int canHelpPetCount;       // how many pets it takes
bool CheckPetHelpOpen();          // begins it when it is due, and then returns false
void SavePetHelpUnlock();         // never again for this character
bool AreHelpPetsShown();          // false while they have yet to fly into their slots
void EndFirstPetHelp(bool seen);
void RefuseFirstPetHelp();  // opening the pets again repeats the request

}  // namespace PLAYER

#pragma once
#include "base/date_time.h"
#include "base/ref.h"

class PetInfoNew;

// The mount, and a day after it the pet, that every new player is given.
namespace PLAYER {
enum class GiftMountMode { Lock = -1, Unlock, Got };
extern GiftMountMode GiftMountGot, GiftPetGot;  // both come with the list of pets, …
extern base::DateTime giftMountTime;            // … and so does this: when the mount was claimed
int GiftMountID();
base::Shared<PetInfoNew> GiftMount();
void CheckChangedGiftMountStatus();  // unlocks what is due

// --- nothing in the game calls this
base::Shared<PetInfoNew> GiftPet();
}  // namespace PLAYER

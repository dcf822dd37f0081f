#pragma once
#include "base/date_time.h"
#include "base/ref.h"

class PetInfoNew;

// The mount, and after it the pet, that every new player is given.
namespace PLAYER {
enum class GiftState { Lock = -1, Unlock, Got };
extern GiftState GiftMountGot, GiftPetGot;  // both come with the list of pets, …
extern base::DateTime giftMountTime;        // … and so does this
base::Shared<PetInfoNew> GiftMount();
}  // namespace PLAYER

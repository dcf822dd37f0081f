#pragma once
#include "base/ref.h"

namespace Share {
class PetInfo;
}

// The mount, and after it the pet, that every new player is given.
namespace PLAYER {
enum class GiftState { Lock = -1, Unlock, Got };
extern GiftState GiftMountGot, GiftPetGot;
extern base::Shared<Share::PetInfo> GiftMount;  // or none
}  // namespace PLAYER

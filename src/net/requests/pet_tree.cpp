/*
 * Sends the requests for the pet tree and its ability books. The ability requests also take a
 * callback, which they move into Send along with the message; the first three requests have none.
 */
#include "net/requests/pet_tree.h"

#include "net/messages/pet_tree.h"
#include "net/net.h"

namespace NET::GAME_REQ {

// The position is what fills pet_id here, as in the request below; the ability requests put theirs
// into positionid.
void Request_OpenPet(int position) { Send(PKS_CZ_PET_BUY{.pet_id = position}); }
void Request_IllusionPet(int position) { Send(PKS_CZ_PET_HATCH{.pet_id = position}); }
void PetGetResource() { Send(PKS_CZ_PetGetResource{}); }
void Request_AbilityBookOpen(int position, Callback_Request callback) {
  Send(PKS_CZ_AbilityBookOpen{.positionid = position}, std::move(callback));
}
void Request_AbilityOpenSlot2(int position, Callback_Request callback) {
  Send(PKS_CZ_AbilityOpenSlot2{.positionid = position}, std::move(callback));
}
void Request_AbilityOpenSlot3(int position, Callback_Request callback) {
  Send(PKS_CZ_AbilityOpenSlot3{.positionid = position}, std::move(callback));
}
void Request_AbilityOpenSlot2And3(int position, Callback_Request callback) {
  Send(PKS_CZ_AbilityOpenSlot2And3{.positionid = position}, std::move(callback));
}
// The fields stand in another order than the arguments, times before the locks, because designated
// initializers must follow the order in which the message declares them.
void Request_AbilityBookRecast(int position, bool isLock1, bool isLock2, bool isLock3, int times,
                               Callback_Request callback) {
  Send(
      PKS_CZ_AbilityBookRecast{
          .positionid = position, .recasttimes = times, .isLockA1 = isLock1, .isLockA2 = isLock2, .isLockA3 = isLock3},
      std::move(callback));
}
void Request_ChooseAbilityRecast(int position, int num, Callback_Request callback) {
  Send(PKS_CZ_ChooseAbilityRecast{.num = num, .positionid = position}, std::move(callback));
}

}  // namespace NET::GAME_REQ

/*
 * Sends the requests for mounts and for showing a pet. Most values pass through unchanged, but a
 * pet's uid is narrowed on the way.
 */
#include "net/requests/mounts.h"

#include "net/messages/mounts.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_ActivateMounts(int type_id) { Send(PKS_CZ_ACTIVATE_MOUNTS{.TypeId = type_id}); }
// The last two arguments are left unnamed because the message carries the type id alone: passing
// true or false makes no difference to what is sent.
void Request_Mount(int type_id, bool, int) { Send(PKS_CZ_PET_MOUNTS{.TypeId = type_id}); }
void Request_Pet(std::uint64_t pet_uid, bool isExist, int owner_instance_id) {
  Send(PKS_CZ_CHARACTER_PET{.pet_uid = static_cast<std::int32_t>(pet_uid),  // the message has room for the lower half
                            .isExist = isExist,
                            .owner_instance_id = owner_instance_id});
}
void Request_MountStrengthenLevel() { Send(PKS_CZ_MOUNTS_STRENGTHEN_LEVEL{}); }
void Request_MountStrengthenStar() { Send(PKS_CZ_MOUNTS_STRENGTHEN_STAR{}); }
void Request_GetMount() { Send(PKS_CZ_GET_LEGEND_MOUNTS{}); }

}  // namespace NET::GAME_REQ

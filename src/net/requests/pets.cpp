/*
 * Sends the requests that raise, revive, obtain and deploy pets. A pet is named by its full 64-bit
 * uid, and costs or conditions aren't checked before sending.
 */
#include "net/requests/pets.h"

#include "net/messages/pets.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_PetActive(std::uint64_t petUid) { Send(PKS_CZ_PET_ACTIVATION{.Uid = petUid}); }
void Request_PetFighting(std::uint64_t petUid, bool isFighting) {
  Send(PKS_CZ_PET_FIGHTING{.Uid = petUid, .IsFighting = isFighting});
}
void Request_PetLevelEXP(std::uint64_t petUid, std::uint64_t itemUid, int itemNum) {
  Send(PKS_CZ_PET_GAIN_EXP{.Uid = petUid, .ItemUid = itemUid, .ItemNum = itemNum});
}
// Mind the order of arguments: the list comes first and the single uid second, the reverse of the
// message, where uid fills Uid and the list fills PetUids.
void Request_PetQualityEXP1(const List<std::uint64_t>& uidList, std::uint64_t uid) {
  Send(PKS_CZ_PET_GAIN_REINFORCE_EXP{.Uid = uid, .PetUids = uidList});
}
void Requset_PetRevive(std::uint64_t uid, bool isDiamond) {
  Send(PKS_CZ_PET_REVIVE{.Uid = uid, .IsDiamond = isDiamond});
}
void Request_PetRaiseStar(std::uint64_t uid) { Send(PKS_CZ_PET_RAISE_STAR{.Uid = uid}); }
// Sends the reincarnation message, not PKS_CZ_PET_HATCH, which Request_IllusionPet uses.
void Request_PetHatch(std::uint64_t uid) { Send(PKS_CZ_PET_REINCARNATION{.Uid = uid}); }
// The two flags are forwarded independently of each other, so the caller decides on the
// combination.
void Request_PetTreasure(int count, bool isDiamond, bool isFree) {
  Send(PKS_CZ_PET_TREASURE{.BuyNum = count, .IsDiamond = isDiamond, .IsFree = isFree});
}
void Request_PetHelp(std::uint64_t uid, bool isHelp) { Send(PKS_CZ_PET_HELP{.Uid = uid, .IsHelp = isHelp}); }

}  // namespace NET::GAME_REQ

/*
 * Turns each arena action into one message and passes it to Send, so the functions return nothing
 * and keep no state. Requests that name the player take the id either from the stored
 * current_character_Id or from CurrentActorInfo(), which has to give a valid actor info by then.
 */
#include "net/requests/arena.h"

#include "net/messages/arena.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/player.h"

namespace NET::GAME_REQ {

void Request_OpenArenaPanel() { Send(PKS_CZ_JJC_ENTER{.instance_id = PLAYER::current_character_Id}); }
void Request_GetArenaRankList() { Send(PKS_CZ_JJC_SHOW_RANK{.instance_id = PLAYER::CurrentActorInfo()->id}); }
void Request_GetArenaChallengeList() { Send(PKS_CZ_JJC_SHOW_VS_RECORD{.instance_id = PLAYER::CurrentActorInfo()->id}); }
void Request_ChangeChallengeList() {
  Send(PKS_CZ_JJC_REFRESH_CHALLENGER{.instance_id = PLAYER::CurrentActorInfo()->id});
}
// The first int, named index in the header, is dropped; only actorUid reaches the message.
void Request_StartChallenge(int, int actorUid) { Send(PKS_CZ_JJC_CHALLENGE_PC{.challenge_uid = actorUid}); }
void Request_ChallengeImmed(int diamondCnt) { Send(PKS_CZ_JJC_CHALLENGE_NOW{.cost_diamond = diamondCnt}); }
void Request_BuyChallengeCnt(int diamondCnt) { Send(PKS_CZ_JJC_BUY_CHALLENGE{.cost_diamond = diamondCnt}); }
void Request_JJCShowReply(int index) { Send(PKS_CZ_JJC_VIDEO{.index = index}); }
void Request_ChallengeFinish() { Send(PKS_CZ_JJC_CHALLENGE_FINISH{.instance_id = PLAYER::current_character_Id}); }
// Sends a constant 0 as instance_id, so this one needs no player data.
void Request_JJCEnable() { Send(PKS_CZ_JJC_ENABLE{.instance_id = 0}); }

}  // namespace NET::GAME_REQ

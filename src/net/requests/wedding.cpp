/*
 * Sends the requests about engagement, wedding, gifts and divorce, one message for each call. Most
 * arguments go out as they came; only the marriage request adds something, the player's own uid.
 * No state is kept and no outcome is returned.
 */
#include "net/requests/wedding.h"

#include "net/messages/wedding.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/player.h"

namespace NET::GAME_REQ {

void Request_WeddingGoRegistry(int state) { Send(PKS_CZ_LOVER_GET_ENGAGEMENT{.type = state}); }
void Request_GetWeddingTimes() { Send(PKS_CZ_LOVER_GET_WEDDINGTIMES{}); }
void Request_ChooseWeddingTimes(const std::string& time) { Send(PKS_CZ_LOVER_CHOOSE_WEDDINGTIME{.weddingTime = time}); }
// The sender's uid is read from the current actor at the moment of the call, so this may only be
// called while there is one.
void Request_GetMarriedRequest(int loverUid, const std::string& time) {
  Send(PKS_CZ_LOVER_GET_MARRIED_REQUSET{
      .uid = PLAYER::CurrentActorInfo()->uid, .loverUid = loverUid, .weddingTime = time});
}
// The answer has the message's own enum type, so it needs no cast. The date goes out as
// weddingTime, the same field that the request fills.
void Request_GetMarriedAnswer(PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER answer, const std::string& date) {
  Send(PKS_CZ_LOVER_GET_MARRIED_ANSWER{.Answer = answer, .weddingTime = date});
}
void Request_EnterMarriageDungeon() { Send(PKS_CZ_ENTER_MARRIAGE_DUNGEON{}); }
void Request_GetWeddingInfo() { Send(PKS_CZ_LOVER_GET_LOVER_CARDINFO{}); }
void Request_GetMarriageGift() { Send(PKS_CZ_LOVER_GET_GIFTBAG{}); }
void Request_GetDivorce() { Send(PKS_CZ_LOVER_DIVORCE{}); }
void Request_SendWeddingTrumpet() { Send(PKS_CZ_LOVER_USE_WEDDINGSPEAKER{}); }
void Request_SendWeddingInvitation() { Send(PKS_CZ_LOVER_SEND_WEDDINGINVITATION{}); }
void Request_GetLoverRanking() { Send(PKS_CZ_LOVER_SHOW_RANK{}); }
void Request_SelectWeddingItem(int index) { Send(PKS_CZ_LOVER_SELECT{.SelectIndex = index}); }
void Request_SelectWeddingDefaultItem() { Send(PKS_CZ_LOVER_DEFAULT_SELECT{}); }
void Request_GetWeddingCurrentIdentity() { Send(PKS_CZ_LOVER_GET_CURRENT_IDENTITY{}); }
// The text goes out exactly as given: it is neither trimmed nor limited in length here.
void Request_SendBarrage(const std::string& barrage) { Send(PKS_CZ_LOVER_SEND_BULLET_SCREEN{.BulletScreen = barrage}); }
void Request_SendFirework(int index) { Send(PKS_CZ_LOVER_SEND_FIREWORKS{.SelectIndex = index}); }

}  // namespace NET::GAME_REQ

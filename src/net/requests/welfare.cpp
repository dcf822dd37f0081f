/*
 * Asks the server for welfare rewards and their state. Nearly all of these messages are empty, so
 * the call itself is the whole request; nothing here tests whether a reward is due, and no result
 * is returned.
 */
#include "net/requests/welfare.h"

#include "net/messages/welfare.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_GetWelfare() { Send(PKS_CZ_GET_WELFARE{}); }
void Request_ReceiveWelfare() { Send(PKS_CZ_GET_FIRST_SEVEN_DAILY{}); }
void Request_ReparationWelfare() { Send(PKS_CZ_REPARATION_FIRST_SEVEN_DAILY{}); }
void Request_ReceiveWelfareChristmas() { Send(PKS_CZ_GET_CHRISMAS_DAILY{}); }
void Request_Sign() { Send(PKS_CZ_GET_SIGNING_DAILY{}); }
void Request_SignReparation() { Send(PKS_CZ_REPARATION_SIGNING_DAILY{}); }
void Request_LevelWelfare() { Send(PKS_CZ_GET_LEVEL_REWARD{}); }
void Request_OnlineWelfare() { Send(PKS_CZ_GET_ONLINE_REWARD{}); }
void Request_GetOfflineExp(bool free) { Send(PKS_CZ_GET_OFFLINE_REWARD{.free = free}); }
// The caller picks the activity by the message's own enum, so one function serves all activity
// types.
void Request_ActivityGetReward(PKS_CZ_GET_ACTIVITY_REWARD::ActivityType type) {
  Send(PKS_CZ_GET_ACTIVITY_REWARD{.Type = type});
}
void Request_ActivityRewardCount() { Send(PKS_CZ_GET_ACTIVITY_COUNTER{}); }
void RechargeQuestComplete() { Send(PKS_CZ_ADD_OPEN_RECHARGE_TASK{}); }

}  // namespace NET::GAME_REQ

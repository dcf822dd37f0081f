/*
 * Sends the requests for the goddess pool, the red packet wall and the turntables, one message per
 * call, with no state kept between calls.
 */
#include "net/requests/lucky_draw.h"

#include "net/messages/lucky_draw.h"
#include "net/net.h"
#include "ui/wait.h"

namespace NET::GAME_REQ {

void Request_GetGoddessPool() { Send(PKS_CZ_GET_GODDESS_POOL{}); }
void Request_CloseGoddessPool() { Send(PKS_CZ_CLOSE_GODDESS_POOL{}); }
void Request_RedPackWallInfo(int index) { Send(PKS_CZ_GET_REDPACKET_WALL{.index = index}); }
void Request_ResetRedPackWall() { Send(PKS_CZ_RESET_REDPACKET_WALL{}); }
// The waiting sign goes up before the message leaves, and nothing in this function takes it down
// again.
void Request_LuckyRewardHistory(int type) {
  UI::Wait(true);
  Send(PKS_CZ_GET_TURNTABLE_HISTORY{.Group = type});
}
void Request_LuckyReward(int type) { Send(PKS_CZ_GET_TURNTABLE_REWARD{.Group = type}); }
void Request_DiamondLuckyReward(int type, bool isTen) {
  Send(PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD{.Group = type, .IsTen = isTen});
}

}  // namespace NET::GAME_REQ

/*
 * Declares requests that return nothing: a call sends its message, and the outcome can't be read
 * from the call itself.
 */
#pragma once

// Lucky draws.
namespace NET::GAME_REQ {

void Request_GetGoddessPool();
void Request_CloseGoddessPool();
void Request_RedPackWallInfo(int index);
void Request_ResetRedPackWall();
void Request_LuckyRewardHistory(int type);
void Request_LuckyReward(int type);
void Request_DiamondLuckyReward(int type, bool isTen);

}  // namespace NET::GAME_REQ

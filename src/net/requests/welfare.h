/*
 * Declares the welfare requests. The messages are included because ActivityType is nested in one
 * of them and can't be declared ahead.
 */
#pragma once
#include "net/messages/welfare.h"

// Welfare and daily activity.
namespace NET::GAME_REQ {

void Request_GetWelfare();
void Request_ReceiveWelfare();
void Request_ReparationWelfare();
void Request_ReceiveWelfareChristmas();
void Request_Sign();
void Request_SignReparation();
void Request_LevelWelfare();
void Request_OnlineWelfare();
void Request_GetOfflineExp(bool free);
void Request_ActivityGetReward(PKS_CZ_GET_ACTIVITY_REWARD::ActivityType type);
void Request_ActivityRewardCount();
void RechargeQuestComplete();

}  // namespace NET::GAME_REQ

/*
 * Declares the recharge requests; nearly all the arguments are plain ints, so the compiler won't
 * notice a level passed where an amount, a type or an id belongs.
 */
#pragma once
#include <string>

// Recharge, VIP and gift packs.
namespace NET::GAME_REQ {

void Request_SaveOrder(const std::string& order, int type);
void Request_GetVIPReward(int vipLevel);
void Request_GetPrivilegeGiftReward(int vipLevel);
void Request_GetRechargeHistory(int page);
// Takes the same kind of id that Request_SaveOrder sends as its order: both end up in a field
// named OrderId.
void Request_GetDeleteRechargeHistory(const std::string& id);
void Request_FirstReward();
void Request_GrowthFund(int level);
void Request_SantoFund(int rechargeType);
void Request_AccumulateReward(int money);
void Request_DailyReward(int rechargeType);
void Request_DailyCost(int money);
void Request_DailyCostDiamond(int diamond);
void Request_AccumulateDiamond(int diamond);
void Request_GetBonusReward();
void Request_PowerUpReward(int id);
void Request_EquipStarReward(int id);
void Request_GetMountsReward(int id);
void Request_PetUpReward(int id);
void Request_GemUpReward(int id);

}  // namespace NET::GAME_REQ

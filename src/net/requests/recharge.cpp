/*
 * Sends the requests around recharging: saving an order, paging through or deleting the history,
 * and claiming rewards. Claims are sent without looking at whether the reward has been earned or
 * already taken.
 */
#include "net/requests/recharge.h"

#include "net/messages/recharge.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_SaveOrder(const std::string& order, int type) {
  Send(PKS_CZ_SAVE_ORDER{.OrderId = order, .RechargeType = type});
}
void Request_GetVIPReward(int vipLevel) { Send(PKS_CZ_GET_VIP_REWARD{.VipLevel = vipLevel}); }
void Request_GetPrivilegeGiftReward(int vipLevel) { Send(PKS_CZ_GET_PRIVILEGE_GIFT_REWARD{.VipLevel = vipLevel}); }
void Request_GetRechargeHistory(int page) { Send(PKS_CZ_GET_RECHARGE_HISTORY{.Page = page}); }
// Despite the Get in its name this asks for a deletion, of the history entry with the given order
// id.
void Request_GetDeleteRechargeHistory(const std::string& id) { Send(PKS_CZ_DELETE_RECHARGE_HISTORY{.OrderId = id}); }
void Request_FirstReward() { Send(PKS_CZ_GET_FIRST_REWARD{}); }
void Request_GrowthFund(int level) { Send(PKS_CZ_GET_GROWTH_FUND{.Level = level}); }
void Request_SantoFund(int rechargeType) { Send(PKS_CZ_GET_SANTO_FUND{.RechargeType = rechargeType}); }
// What picks the reward is an amount of money here; Request_AccumulateDiamond sends an amount of
// diamonds in a message of its own, so the two aren't interchangeable.
void Request_AccumulateReward(int money) { Send(PKS_CZ_ACCUMULATE_REWARD{.Money = money}); }
void Request_DailyReward(int rechargeType) { Send(PKS_CZ_DAILY_REWARD{.RechargeType = rechargeType}); }
void Request_DailyCost(int money) { Send(PKS_CZ_DAILY_COST{.Money = money}); }
void Request_DailyCostDiamond(int diamond) { Send(PKS_CZ_DAILY_COST_DIAMOND{.Diamond = diamond}); }
void Request_AccumulateDiamond(int diamond) { Send(PKS_CZ_ACCUMULATE_DIAMOND_REWARD{.Diamond = diamond}); }
void Request_GetBonusReward() { Send(PKS_CZ_GET_BONUS_TREASURE{}); }
// From here to the end an id alone doesn't say which reward is meant: the message type does. The
// same 3 sent through two of these functions makes two different claims.
void Request_PowerUpReward(int id) { Send(PKS_CZ_GET_POWER_UP_REWARD{.Id = id}); }
void Request_EquipStarReward(int id) { Send(PKS_CZ_GET_EQUIP_STAR_REWARD{.Id = id}); }
void Request_GetMountsReward(int id) { Send(PKS_CZ_GET_PET_MOUNTS_REWARD{.Id = id}); }
void Request_PetUpReward(int id) { Send(PKS_CZ_GET_PET_UP_REWARD{.Id = id}); }
void Request_GemUpReward(int id) { Send(PKS_CZ_GET_GEM_UP_REWARD{.Id = id}); }

}  // namespace NET::GAME_REQ

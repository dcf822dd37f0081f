#pragma once
#include <string_view>

#include "features/recharge/gift_pack.h"
#include "features/recharge/recharge_mode.h"

struct PKS_ZC_GET_ACTIVITY_REWARD;

// The packs of both recharge modes. Those of a mode are made by the first status that comes while it lasts; until then
// there are none, and nothing is on offer.
namespace GiftPacks {

const base::List<base::Shared<GiftPack>>& giftPackList(bool isNew);  // in the order of their tabs
// Of the mode in force, or none.
base::Shared<GiftPack> Get(PackKind kind);
base::Shared<GiftPack> GetGiftByName(std::string_view key);
bool IsInited();                       // they have seen the player with its currencies
bool HasReward(std::string_view key);  // something can be taken, in its term

void Update(const PKS_ZC_VIP_RECHARGE& status);
// To be called before the server's numbers are stored: a reset that came later would take them away again.
void CatchUp();
void OnDiamondsSpent(int today, int inAll);
void OnLevelUp();
void OnMemberCardReward(const PKS_ZC_GET_ACTIVITY_REWARD& m);

}  // namespace GiftPacks

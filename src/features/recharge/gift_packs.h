#pragma once
#include <string_view>

#include "features/recharge/gift_pack_manager.h"
#include "features/recharge/recharge_mode.h"

struct PKS_ZC_GET_ACTIVITY_REWARD;

// The packs of the recharge mode in force. Before the first status there are none, and nothing is on offer.
namespace GiftPacks {

PackManager& Manager();
inline base::Shared<GiftPack> Get(PackKind kind) { return Manager().Get(kind); }  // or null
bool HasReward(std::string_view key);                                             // something can be taken, in its term

// To be called before the server's numbers are stored: a reset that came later would take them away again.
void CatchUp();
void OnDiamondsSpent(int today, int inAll);
void OnLevelUp();
void OnMemberCardReward(const PKS_ZC_GET_ACTIVITY_REWARD& m);

}  // namespace GiftPacks

#pragma once
#include "base/list.h"
#include "player/reward_info.h"

// What the family's party has given the player.
namespace PLAYER {
extern int FamilyPartyExp;
extern base::List<base::Shared<RewardInfo>> FamilyPartyRewards;
void ResetFamilyPartyReward();
void AddFamilyPartyReward(int id, int num);  // and tells the player
}  // namespace PLAYER

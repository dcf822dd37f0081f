#pragma once
#include <string_view>

// Packs of gifts that grow with what the player does.
namespace GiftPacks {

bool IsNewRechargeMode();
int NewActivityDays();  // since the server has opened, begun ones too
// The packs for diamonds spent: the one under key 6 in the new mode, those at 6 (today) and 7 (in all) in the classic
// one.
void OnDiamondsSpent(int today, int inAll);
bool HasReward(std::string_view pack);  // "DailyCost", … of the mode in force: something can be taken, in its term
void OnLevelUp();  // the pack for growing: UpdateGrowthGift or UpdateGift2

}  // namespace GiftPacks

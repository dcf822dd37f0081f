#pragma once
#include "ui/rewards.h"

struct PKS_ZC_REWARD_ITEM;

// Rewards as the tables and messages of families name them.
std::vector<UI::Reward> ParseRewardRanges(std::string_view cell);  // "id:dropType:least:most:chance|…", their means
std::vector<UI::Reward> AsRewards(const base::List<PKS_ZC_REWARD_ITEM>& items);
std::string NameOfReward(int id, bool coloured);  // "" for one that no table knows

#pragma once
#include "net/messages/records.h"
#include "practice/world.h"

namespace practice {

base::List<PKS_ZC_ITEM> StartingItems(const Player& player);
std::vector<int> SkillsOf(const Player& player);  // by their places in the bar
int SkillLevel(const Player& player, int skill);

}  // namespace practice

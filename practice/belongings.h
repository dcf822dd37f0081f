#pragma once
#include "net/messages/records.h"
#include "practice/world.h"

namespace practice {

base::List<PKS_ZC_ITEM> StartingItems(const Player& player);
PKS_ZC_ITEM* FindItem(Player& player, std::uint64_t uid);  // none: it doesn't have it
int HeldItems(const Player& player, int type);             // of that type, on all stacks
void GiveItems(Player& player, int type, int count);       // and tells it; a count below 0 takes them
void Tell(Player& player, const PKS_ZC_ITEM& item);        // what has become of one; one without a count is gone
std::vector<int> SkillsOf(const Player& player);           // by their places in the bar
int SkillLevel(const Player& player, int skill);

}  // namespace practice

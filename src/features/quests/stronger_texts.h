#pragma once
#include <string>

#include "features/quests/stronger_manager.h"

// How the advice on becoming stronger says it.
namespace StrongerText {

std::string EquipStars(int star);  // in the colour of its tier
std::string PetStars(int stars);
std::string Advice(const StrongerItemInfo& line);  // how the line stands, and what is missing
std::string Tip(const StrongerItemInfo& line);     // the same below its details; "" when there is nothing to say

}  // namespace StrongerText

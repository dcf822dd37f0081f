#pragma once
#include <string>

#include "player/bag.h"

// Which jewels fit where, and what attributes are called.
namespace PLAYER {

// A jewel stands there once for each socket that it fits.
CardList GetJewelListByEquip(const CardInfo& equip);  // from the bag, as InitPackage left it
CardList GetSuitbleJewelList(const CardInfo& equip);  // from all that the player has
CardList GetEquipListByJewelID(int gradeID);          // worn pieces with a socket of that grade

std::string GetPropCNName(std::string_view name);  // "PRO_ATK"; "" for one that the table "NatureORM" lacks
std::string GetPropCNNameByID(int id);
int GetPropID(std::string_view name);  // 0 for such a one

}  // namespace PLAYER

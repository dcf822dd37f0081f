#pragma once
#include <array>

#include "battle/local_server/natures.h"

namespace local_server {

// What an equipment is worn as: the column "ItemType" of its row.
enum class EquipType : int {
  Weapon,
  Necklace,
  Armor,
  Ring,
  Wrister,
  Shoes,
  CampBadge = 10,
  VipBadge,
  ClanBadge,
};

// A strengthen level of "EquipRefine", or a star level of "EquipRaiseStar", which has no attributes of its own.
struct EquipRefineModel {
  int Cost = 0;
  int Ratio = 0;                       // what the stars add to the item, in ten-thousandths
  NatureList costItems;                // item id, count
  std::array<NatureList, 13> natures;  // by equip type
  NatureList GetNatures(int equipType) const;
};

// A bonus for several items that have all reached a star or jewel level.
struct StrengthenExtModel {
  int CheckLevel = 0;
  int EquipNum = 0;
  NatureList ExtMature;
};

struct JewelInfoModel {
  NatureList JewelNature;
  int JewelLevel = 0;
};

// The tables that the local battle needs in a form of their own.
class ServerDataManager {
 public:
  static ServerDataManager& inst();
  // Once in a run. Also loads the libraries of skills, pets and camps. What is wrong in a row costs only that row.
  void Init();

  OrderedMap<int, EquipRefineModel> EquipRefines, EquipRaiseStars;     // by level
  OrderedMap<int, JewelInfoModel> JewelInfos;                          // by item id
  OrderedMap<int, StrengthenExtModel> RaiseStarExts, MosaicJewelExts;  // by tier, in the order of the tables

 private:
  bool m_isLoaded = false;
};

// Reads all rows of a table. One that cannot be read is logged and left out.
void ForEachRow(const char* table, const std::function<void(Row)>& read);

}  // namespace local_server

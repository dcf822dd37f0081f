// Attributes and combat power of equipment.
#include "base/number.h"
#include "base/text.h"
#include "battle/rules/fighting.h"
#include "config/data_list_manager.h"
#include "config/world_types.h"
#include "features/equipment/jewels.h"
#include "player/card_info.h"

namespace Share {
namespace {

// Turns table rows into attribute lists and these into one number for combat power. GetBaseProp
// adds the gain from refining to the item's own values, and MountProp sums up the jewels.
// GetPowerScore joins both lists, applies the star ratio and leaves the scoring to Fighting. The
// two lists have different keys, so joining goes by prop.ID.
constexpr const char* propAry[] = {"PRO_MAX_HP", "PRO_ATK",  "PRO_DEF",      "PRO_HIT",
                                   "PRO_DODGE",  "PRO_CRIT", "PRO_TENACITY", "PRO_CRIT_MULTIPLE"};
// Stands for no value: ValueOr0 counts it as 0, and GetNature passes over the column.
constexpr int kNoCell = -7;

// The column with the gain from refining, for each kind of equipment.
const char* RefineColumn(int itemType) {
  switch (itemType) {
    case EquipSlot::Weapon: return "Weapon";
    case EquipSlot::Necklace: return "Necklace";
    case EquipSlot::Armor: return "Armor";
    case EquipSlot::Ring: return "Ring";
    case EquipSlot::Wrister: return "Wrister";
    case EquipSlot::Shoes: return "Shoes";
    case EquipSlot::CampBadge: return "CampBadge";
    case EquipSlot::VipBadge: return "VIPBadge";
    case EquipSlot::ClanBadge: return "ClanBadge";
    default: return "";
  }
}

int ValueOr0(const Row& row, std::string_view column) {
  int value = row.GetInt(column);
  return value == kNoCell ? 0 : value;
}

// The only attribute of a jewel; the name is "" if it has none.
struct JewelNature {
  const char* name = "";
  int value = 0;
};
// The order of propAry decides when several columns are filled. A 0 counts as a value and ends the
// search.
JewelNature GetNature(const Row& jewel) {
  for (const char* name : propAry)
    if (int value = jewel.GetInt(name); value != kNoCell) return {name, value};
  return {};
}

}  // namespace

int CardInfo::GetStarRatio(int star) {
  // Whole-number division: a Ratio of 1550 gives 15.
  return star < 1 ? 0 : DataListManager::inst.GetData("EquipRaiseStar", star).GetInt("Ratio") / 100;
}

PropList CardInfo::GetBaseProp(int refineLevel) const {
  PropList list;
  Row refine = DataListManager::inst.GetData("EquipRefine", refineLevel);
  for (auto& entry : Split(refine.Get(RefineColumn(ItemType)), "|", EmptyParts::Drop)) {  // "attribute:value"
    auto parts = SplitInts(entry, ":");
    if (parts.size() < 2) continue;
    Row row = DataListManager::inst.GetData("NatureORM", parts[0]);
    // With the entry "2:30" and 100 in the item's own column, Num is 130. An attribute that the
    // refining row does not list is left out, even if the item has it.
    list.Set(parts[0], {parts[0], row.Name(), row.GetString("NameCN"), parts[1] + ValueOr0(Info, row.Name())});
  }
  return list;
}

PropList CardInfo::MountProp() const {
  PropList list;
  auto add = [&](const JewelNature& nature) {
    if (!*nature.name) return;
    // Jewels with the same attribute share an entry: 30 and 45 become 75 at the first one's
    // position.
    for (auto& [index, prop] : list)
      if (prop.Name == nature.name) return void(prop.Num += nature.value);
    list.Set(list.Count(),
             {PLAYER::GetPropID(nature.name), nature.name, PLAYER::GetPropCNName(nature.name), nature.value});
  };
  for (auto* sockets : {&jewelList, &jewelVIPList})
    for (auto& jewel : *sockets)
      if (jewel) add(GetNature(jewel->Info));
  return list;
}

int CardInfo::GetPowerScore(const PropList& base, int starRatio, const PropList& sockets) {
  OrderedMap<int, int> sums;
  for (auto* list : {&sockets, &base})
    for (auto& [key, prop] : *list) sums[prop.ID] += prop.Num;
  // A ratio of 50 gives 1.5, so a sum of 200 counts as 300. It raises the jewels' share as well as
  // the base.
  const float factor = static_cast<float>(starRatio) / 100 + 1;
  List<std::pair<int, int>> propertys;
  for (auto& [id, value] : sums) propertys.emplace_back(id, Saturate(factor * static_cast<float>(value)));
  return Fighting::SCP_PROPERTY_POWER(propertys);
}

std::string CardInfo::JewelPropAddition() const {
  auto nature = GetNature(Info);
  return *nature.name ? PLAYER::GetPropCNName(nature.name) + ": " + std::to_string(nature.value) : "";
}

}  // namespace Share

/*
 * Loads the tables of the local battle into typed models that can be looked up by level, item id
 * or tier. Init runs through the tables with ForEachRow, which isolates a failing row, and the
 * parsing helpers turn columns into lists of attribute key and amount. The single
 * ServerDataManager then serves these lists to the code that computes item and set bonuses.
 */
#include "battle/local_server/server_data.h"

#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "battle/local_server/camp_library.h"
#include "battle/local_server/pet_library.h"
#include "battle/local_server/skill_library.h"
#include "config/data_list_manager.h"
#include "config/item_kinds.h"

namespace local_server {

namespace {

// The position gives the attribute's key, so the order must stay: PRO_DEF at index 2 is attribute
// 3.
constexpr const char* BaseStats[] = {"PRO_MAX_HP", "PRO_ATK",  "PRO_DEF",     "PRO_HIT",
                                     "PRO_DODGE",  "PRO_CRIT", "PRO_TENACITY"};  // attributes 1 to 7

void ReadSetTiers(const char* table, const char* levelColumn, OrderedMap<int, StrengthenExtModel>& tiers) {
  ForEachRow(table, [&](Row row) {
    StrengthenExtModel tier{.CheckLevel = row.GetInt(levelColumn), .EquipNum = row.GetInt("EquipNum")};
    // A set bonus covers the first three attributes, health, attack and defence, and zeros are
    // stored too.
    for (int key = 1; key <= 3; ++key) tier.ExtMature.push_back({key, row.GetInt(BaseStats[key - 1])});
    tiers.Set(row.ID(), std::move(tier));
  });
}

}  // namespace

NatureList GetNatureList(std::string_view text) {
  NatureList natures;
  for (const std::string& piece : Split(text, "|", EmptyParts::Drop)) {
    const auto parts = Split(piece, ":", EmptyParts::Drop);
    // The text "1:200|2:50" becomes the pairs 1, 200 and 2, 50, and an empty text gives an empty
    // list. A piece without a value throws, which makes ForEachRow drop the row being read.
    if (parts.size() < 2) throw std::invalid_argument("\"" + piece + "\" has no value");
    natures.push_back({StrictInt(parts[0]), StrictInt(parts[1])});
  }
  return natures;
}

NatureList BaseNaturesOf(Row row) {
  NatureList natures;
  int key = 0;
  for (const char* column : BaseStats) {
    // The key advances for skipped columns as well: with PRO_ATK at 0 and PRO_DEF at 30, the
    // defence entry is still 3, 30.
    ++key;
    if (const int value = row.GetInt(column); value > 0) natures.push_back({key, value});
  }
  return natures;
}

NatureList EquipRefineModel::GetNatures(int equipType) const {
  // A type outside the array gets an empty list, and so does a type for which no column was read.
  return equipType >= 0 && equipType < static_cast<int>(natures.size()) ? natures[equipType] : NatureList();
}

void ForEachRow(const char* table, const std::function<void(Row)>& read) {
  auto list = DataListManager::inst.GetDataList(table);
  if (!list) return;
  // The try sits inside the loop, so a bad row is logged and the next one is still read.
  for (Row row : *list) try {
      read(row);
    } catch (const std::exception& e) {
      LogError(std::string("table ") + table + ", id " + ToText(row.ID()) + ": " + e.what());
    }
}

ServerDataManager& ServerDataManager::inst() {
  static ServerDataManager manager;
  return manager;
}

void ServerDataManager::Init() {
  // The flag is set before the loading begins, so any further call returns at once.
  if (std::exchange(m_isLoaded, true)) return;
  SkillLibrary::BindSkillData();

  // Columns are matched by name, since the enum has its own order. The numbers index an array of
  // 13, and the highest, ClanBadge, is 12.
  static constexpr std::pair<EquipType, const char*> refineColumns[] = {
      {EquipType::Weapon, "Weapon"},       {EquipType::Armor, "Armor"},         {EquipType::Wrister, "Wrister"},
      {EquipType::Necklace, "Necklace"},   {EquipType::Ring, "Ring"},           {EquipType::Shoes, "Shoes"},
      {EquipType::CampBadge, "CampBadge"}, {EquipType::ClanBadge, "ClanBadge"}, {EquipType::VipBadge, "VIPBadge"},
  };
  ForEachRow("EquipRefine", [this](Row row) {
    EquipRefineModel model{.Cost = row.GetInt("Cost")};
    model.costItems = {{row.GetInt("ItemID1"), row.GetInt("Num1")}, {row.GetInt("ItemID2"), row.GetInt("Num2")}};
    for (auto [type, column] : refineColumns) model.natures[static_cast<int>(type)] = GetNatureList(row.Get(column));
    // Stored after all columns have been parsed, so a row that throws leaves no half-filled level
    // behind.
    EquipRefines.Set(row.ID(), std::move(model));
  });
  ReadSetTiers("EquipRaiseStarExt", "StarLv", RaiseStarExts);
  ReadSetTiers("EquipMosaicExt", "JewelLv", MosaicJewelExts);
  ForEachRow("EquipRaiseStar", [this](Row row) {
    EquipRefineModel model{.Cost = row.GetInt("Cost"), .Ratio = row.GetInt("Ratio")};
    model.costItems = {{row.GetInt("ItemID"), row.GetInt("Num")}};
    EquipRaiseStars.Set(row.ID(), std::move(model));
  });
  ForEachRow("Card", [this](Row row) {
    // Of all cards, just the jewels are kept, with the card's quality serving as the jewel's
    // level.
    if (row.GetInt("Type") == Share::Material && row.GetInt("ItemType") == Share::MaterialKind::Jewel)
      JewelInfos.Set(row.ID(), {.JewelNature = BaseNaturesOf(row), .JewelLevel = row.GetInt("Quality")});
  });

  PetLibrary::BindDatas();
  CampLibrary::BindDatas();
}

}  // namespace local_server

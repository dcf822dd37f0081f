/*
 * Keeps two pet tables in memory, keyed by row id. BindDatas must run before the lookups, which
 * otherwise find nothing.
 */
#include "battle/local_server/pet_library.h"

#include "battle/local_server/server_data.h"

namespace local_server {

namespace {
OrderedMap<int, PetRaiseStarModel> g_raiseStars;
OrderedMap<int, PetUpgradeCostModel> g_upgradeCosts;
}  // namespace

void PetLibrary::BindDatas() {
  ForEachRow("PetUpgradeCost", [](Row row) {
    g_upgradeCosts.Set(row.ID(), {.UpgradeCost = row.GetInt("UpgradeCost"), .ExchangeNum = row.GetInt("ExchangeNum")});
  });
  ForEachRow("PetRaiseStar", [](Row row) {
    // The row id is the star level, which is how GetRaiseStar finds it.
    g_raiseStars.Set(row.ID(), {.Cost = row.GetInt("Cost"),
                                .Ratio = row.GetInt("Ratio"),
                                .ItemId = row.GetInt("ItemID"),
                                .Num = row.GetInt("Num")});
  });
}

// Null for a level without a row; callers have to check, as Pet::UpdatePetNature does. The pointer
// leads into the shared map and isn't the caller's to free.
Ptr<const PetRaiseStarModel> PetLibrary::GetRaiseStar(int starLevel) { return g_raiseStars.Find(starLevel); }
Ptr<const PetUpgradeCostModel> PetLibrary::GetUpgradeCost(int id) { return g_upgradeCosts.Find(id); }

}  // namespace local_server

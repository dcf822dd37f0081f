/*
 * Reads two config tables into file-level storage: one settings object, and a map from the number
 * of charges to an array of four totems. BindDatas fills both and has to run before GetTotem can
 * find a totem. GetTotem looks up the row for the charges, then picks the totem from it.
 */
#include "battle/local_server/camp_library.h"

#include "base/number.h"
#include "battle/local_server/server_data.h"

namespace local_server {

namespace {
constexpr int Totems = 4;
CampLibrary::Config g_config;
OrderedMap<int, std::array<TotemChargedModel, Totems>> g_totems;  // by the number of charges
}  // namespace

void CampLibrary::BindDatas() {
  ForEachRow("CampConfig", [](Row row) {
    g_config.RandomReward = row.GetInt("RandomReward");
    g_config.ReplaceCost = row.GetInt("ReplaceCost");
    g_config.QuestMainId = row.GetInt("QuestMainId");
    g_config.QuestSubIds = row.GetInt("QuestSubIds");
    g_config.QuestOpenLevel = row.GetInt("QuestOpenLevel");
  });
  ForEachRow("CampTotemCharged", [](Row row) {
    std::array<TotemChargedModel, Totems> totems;
    for (int i = 1; i <= Totems; ++i) {
      const std::string digit = ToText(i);
      TotemChargedModel& totem = totems[i - 1];
      // The column name joins totem and item digits, so "Id23" is the third item of the second
      // totem. One "Num" column gives the count for all of them.
      for (int item = 1; item <= 4; ++item)
        totem.CostItems.push_back({row.GetInt("Id" + digit + ToText(item)), row.GetInt("Num")});
      totem.Natures = GetNatureList(row.Get("Nature" + digit));
      totem.StartQuest = row.GetInt("StartQuest" + digit);
      totem.LimitQuest = row.GetInt("LimitQuest" + digit);
    }
    g_totems.Set(row.ID(), std::move(totems));
    g_config.TotemMaxNum = std::max(g_config.TotemMaxNum, row.ID());
  });
}

Ptr<const TotemChargedModel> CampLibrary::GetTotem(int totemId, int charges) {
  auto totems = g_totems.Find(charges);
  // A totemId outside 1 to 4 also gives null, which keeps the index within the array.
  return totems && totemId >= 1 && totemId <= Totems ? &(*totems)[totemId - 1] : nullptr;
}

}  // namespace local_server

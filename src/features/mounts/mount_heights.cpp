// Some mounts are so high that the names of their riders must stand higher, too.
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/mounts/pet_info.h"

namespace Share {
List<int> PetInfo::MountHeightIDs, PetInfo::MountHeights;

static List<int> Numbers(const std::string& cell) {  // other than 0
  List<int> numbers;
  for (auto& part : Split(cell, "|"))
    if (int number = ToInt(part)) numbers.push_back(number);
  return numbers;
}
void PetInfo::SetupMountHeightConfig() {
  Row row = DataListManager::inst.GetData("PetConfig", 1);
  MountHeightIDs = Numbers(row.GetString("MountHeightID"));
  MountHeights = Numbers(row.GetString("MountHeight"));
}
int PetInfo::HeightOfMount(int modelID) {
  for (int i = 0; modelID != 0 && i < std::min(MountHeightIDs.Count(), MountHeights.Count()); ++i)
    if (MountHeightIDs[i] == modelID) return MountHeights[i];
  return 0;
}
}  // namespace Share

void ZoneBegins::MountHeights() { Share::PetInfo::SetupMountHeightConfig(); }

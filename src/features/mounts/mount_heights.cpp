/*
 * Reads the mounts' heights from the configuration when a zone begins, as two lists in which the
 * same index belongs to the same mount.
 */
#include "app/steps.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/mounts/pet_info.h"

namespace Share {

List<int> PetInfo::MountHeightIDs, PetInfo::MountHeights;

static List<int> Numbers(const Row& row, std::string_view column) {
  List<int> numbers(SplitInts(row.Get(column), "|"));
  // Each list loses its zeros separately, so a zero in one alone would shift the pairs.
  std::erase(numbers, 0);
  return numbers;
}
void PetInfo::SetupMountHeightConfig() {
  Row row = DataListManager::inst.GetData("PetConfig", 1);
  MountHeightIDs = Numbers(row, "MountHeightID");
  MountHeights = Numbers(row, "MountHeight");
}

int PetInfo::MountHeight(int mountId) {
  auto found = std::find(MountHeightIDs.begin(), MountHeightIDs.end(), mountId);
  auto index = found - MountHeightIDs.begin();
  // With ids 5|8 and heights 10|20, id 8 gives 20. An unknown id gets index 2, which is past the
  // heights, and so 0.
  return mountId != 0 && index < MountHeights.Count() ? MountHeights[static_cast<int>(index)] : 0;
}

}  // namespace Share

void ZoneBegins::MountHeights() { Share::PetInfo::SetupMountHeightConfig(); }

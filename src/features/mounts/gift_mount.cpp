#include "features/mounts/gift_mount.h"

#include "config/data_list_manager.h"
#include "features/pets/pet_info_new.h"

namespace PLAYER {

DateTime giftMountTime;

Shared<PetInfoNew> GiftMount() {
  auto& tables = DataListManager::inst;
  return Make<PetInfoNew>(tables.GetData("PetMounts", tables.GetData("PetConfig", 1).GetInt("LegendMounts")));
}

}  // namespace PLAYER

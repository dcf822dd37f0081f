// What the zone server says of battle pets.
#include "features/pets/pet_list.h"
#include "features/quests/stronger_manager.h"
#include "net/handlers.h"
#include "net/messages/pets.h"
#include "ui/delayed_refresh.h"

namespace NET::GAME_RES {

bool OnPetUpdate(const PKS_ZC_UPDATE_PET_LIST& m) {
  PLAYER::OnPetUpdate(m);
  StrongerManager::UpdatePetInfo();
  UI::Delay(UI::DelayType::CHECK_PET_DIE);
  return true;
}

bool OnPetRemove(const PKS_ZC_REMOVE_PET& m) {
  PLAYER::OnPetRemove(m);
  return true;
}

}  // namespace NET::GAME_RES

// Stand-ins for what the battle asks of features that are not there yet.
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/pets/pet_info_new.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(bool, PetInfoNew::IsAlive() const, true)
MISSING(bool, PetInfoNew::IsEquip() const, false)
MISSING(Ref<Camp>, CampManager::CurCamp(), {})

namespace PLAYER {
__attribute__((weak)) List<Shared<PetInfoNew>> m_pet_list;
}  // namespace PLAYER

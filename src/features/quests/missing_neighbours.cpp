// Stand-ins for what quests call of features that are not there yet.
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/equipment/panel_equip_info_tip.h"
#include "features/quests/fighting_pets.h"
#include "features/welfare/activity_manager.h"

// The parentheses of the signature keep its commas inside the one argument, name. What follows it
// is returned; a void function passes nothing and gets a plain return.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition gives way to an ordinary one at link time, without a clash.
#define MISSING_VALUE __attribute__((weak))

MISSING(void, ActivityManager::Invalidate(const Row&, const PKS_ZC_QUEST&))
MISSING(void, ActivityManager::InitBoxList(std::string_view))
MISSING_VALUE int ActivityManager::curActivityValue = 0;
MISSING_VALUE int CampManager::AcquisitionCount = 0;
MISSING_VALUE int CampManager::BlessingCount = 0;
MISSING_VALUE int CampManager::GemId = 0;
MISSING_VALUE int CampManager::LastGemId = 0;
// The braces return an empty list, so callers must cope with no pets.
MISSING(std::vector<FightingPet>, FightingPets(), {})
MISSING(Ptr<IPanel>, ImprovePet(int, PetWork), nullptr)
MISSING(void, Panel_EquipInfoTip::Init(Mode, Ptr<const PLAYER::EquipList>))

// Stand-ins for what the zone scene calls of features that are not there yet.
#include "base/not_built.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/family_war/family_battle_manager.h"

// Defines a function that reports its own name through NOT_BUILT and then returns the last
// arguments. The name is passed together with its parameter list, as in IsMap(int).
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition gives way to an ordinary one of the same name when linking, instead of
// clashing with it.
#define MISSING_VALUE __attribute__((weak))

// These results steer the world map: IsMap() false makes a zone an ordinary one, -1 makes Travel()
// refuse, and CanEnterWorldMap() false keeps battle maps closed.
MISSING(bool, FamilyBattleManager::IsExceedPrepareTime(), false)
MISSING(bool, PVPExpManager::IsMap(int), false)
MISSING(int, PVPExpManager::GetSuitableMapId(int), -1)
MISSING(int, PVPExpManager::TicketId(), 0)
MISSING(bool, CampBattleManager::CanEnterWorldMap(Ptr<Actor>), false)
MISSING_VALUE DateTime CampBattleManager::CurCleanTime, CampBattleManager::CurRefreshTime;
// While these hold equal values, a window between two of them is empty and IsBetween() is false.
MISSING_VALUE DateTime HonorBattleManager::CleanTime, HonorBattleManager::CanInTime, HonorBattleManager::StartTime;

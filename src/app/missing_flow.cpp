// Stand-ins for what the flow from scene to scene calls of features that are not there yet.
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/jobs/job_changing_manager.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/teams/team_manager.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

#define MISSING_VALUE __attribute__((weak))

MISSING_VALUE bool TeamManager::UseTreasure = false;
MISSING(void, TeamBoss::Prepare(int))
MISSING(bool, FamilyBattleManager::IsAudience(), false)
MISSING_VALUE int CampManager::BlessingCount = 0;
MISSING(bool, HunterManager::IsHunter(), false)
MISSING_VALUE bool JobChangingManager::isViewCameraEnabled = false;


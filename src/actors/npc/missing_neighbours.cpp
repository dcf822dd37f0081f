// Stand-ins for what conversations lead to and is not there yet.
#include "app/zone_returns.h"
#include "base/not_built.h"
#include "features/shop/panel_shop_new.h"
#include "features/teams/panel_team_guard_dungeon.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "features/wedding/lover_info.h"

// Lets the program link while features that talks lead to are absent: a call to one of these
// functions just reports the function's name through NOT_BUILT and returns.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak variable gives way at link time to an ordinary definition elsewhere, so the two don't
// clash.
#define MISSING_VALUE __attribute__((weak))

MISSING(void, Panel_TeamGuardDungeon::Init(int))
MISSING(void, Panel_ShopNew::Init(int))
MISSING(void, TeamManager::SetTeamType(int))
MISSING(void, TeamManager::GetTeamTypeList(int))
STUB TeamBossDungeon::TeamBossDungeon(const Row&) { NOT_BUILT("TeamBossDungeon"); }
MISSING_VALUE Shared<TeamBossDungeon> PLAYER::curTBDInfo;
MISSING(void, WeddingManager::SendWeddingGoRegistryRequest(int))

// Stand-ins for what dungeons call of features that are not there yet.
#include "base/not_built.h"
#include "features/arena/panel_arena_result.h"
#include "features/family/family_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/teams/team_manager.h"
#include "features/welfare/activity_manager.h"
#include "net/messages/dungeons.h"

// Defines a function that reports its own name through NOT_BUILT and then returns the trailing
// arguments. GetTotalCnt thus returns 0, while the void functions pass none and end in a plain
// return.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak variable gives way to an ordinary definition of the same name at link time instead of
// clashing with it.
#define MISSING_VALUE __attribute__((weak))

MISSING(int, MonsterCardControl::GetTotalCnt(int), 0)
MISSING_VALUE int FamilyDungeonManager::CurId = 0;
MISSING(void, FamilyBattleManager::SetAudience(bool))
MISSING(void, Panel_ArenaResult::Init(bool, bool))
MISSING(void, TeamBoss::Prepare(int))
MISSING(void, TeamBoss::OnResult(const PKS_ZC_DUNGEON_REWARD&))
MISSING(void, TowerDungeon::OnResult(const PKS_ZC_DUNGEON_REWARD&))
MISSING(void, ActivityManager::OpenWipeoutObtain(int))

// Stand-ins for what actors call of features that are not there yet.
#include "base/not_built.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/panel_arena.h"
#include "features/arena/panel_pvp.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/family/family_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/pets/pet_list.h"
#include "features/teams/team_manager.h"
#include "net/messages/combat.h"
#include "net/messages/quests.h"
#include "player/titles.h"

// Defines one function that hands its own signature to NOT_BUILT as text and returns what follows
// the name. MISSING(int, PVPExpManager::CurMapID(), 0) thus gives a function that returns 0.
// Commas inside the parameter list do no harm, as its parentheses keep it one argument.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition gives way to an ordinary one at link time, so a feature can bring its own
// variable without a clash over the name.
#define MISSING_VALUE __attribute__((weak))



// Players against players
MISSING_VALUE int Arena::myId = 0;
// Reading a variable can't be reported as a call can: code that asks here just gets the quiet
// answer, that no such fight is on.
MISSING_VALUE bool Arena::deadInJJC = false;
MISSING_VALUE bool JJCManager::isJJC = false;
MISSING_VALUE bool JJCManager::isPlaying = false;
// Without a third argument the body ends in a bare "return;", which is what a void function needs.
MISSING(void, Panel_PVP::UpdateLife(bool))
MISSING(bool, PVPExpManager::IsInMap(), false)
MISSING(int, PVPExpManager::CurMapID(), 0)
MISSING(bool, CampBattleManager::IsBattleMap(int), false)
MISSING_VALUE int CampManager::GemId = 0;
MISSING(bool, HonorBattleManager::InBattle(), false)
MISSING_VALUE int HonorBattleManager::OwnKill = 0;
MISSING_VALUE int HonorBattleManager::OwnDead = 0;
MISSING_VALUE int HonorBattleManager::FreedomKill = 0;
MISSING_VALUE int HonorBattleManager::RoyalKill = 0;
MISSING(bool, FamilyBattleManager::isInFamilyWar(), false)
MISSING(void, FamilyBattleManager::CollectItem(int))
MISSING(void, FamilyBattleManager::CheckScoreRange())
MISSING_VALUE bool FamilyBattleManager::isScoreLoading = false;
MISSING_VALUE FamilyBattleManager::State FamilyBattleManager::myState = FamilyBattleManager::State::SelectStart;
MISSING(void, FamilyDungeonManager::AddDamage(int, const std::string&, int))

// Others
MISSING(bool, TeamManager::IsContainsMember(int), false)
MISSING(base::List<int>, PLAYER::EquipPetIds(), {})
MISSING(void, PLAYER::InitPetList(const PKS_ZC_PET_LIST&))
MISSING(void, PLAYER::SetPetDeadTime(std::uint64_t, const std::string&))
MISSING(void, PLAYER::TakeOffTitle(int))
